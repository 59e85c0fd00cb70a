#pragma once
#include "engine/ui/effects/Shadow.h"

namespace engine {

// Draws an outline behind the object's graphic: four copies in one colour, moved diagonally. For texts,
// Text::SetOutline() looks better and costs less.
class Outline : public Shadow {
public:
    void ModifyMesh(UiVertices& vertices) override;

    DESCRIBE(Outline, Shadow)
};

}
