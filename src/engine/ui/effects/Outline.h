#pragma once
#include "engine/ui/effects/Shadow.h"

namespace engine {

// Four copies behind the graphic, on the diagonals. A text's own outline is cleaner, and cheaper.
class Outline : public Shadow {
public:
    void ModifyMesh(UiVertices& vertices) override;

    DESCRIBE(Outline, Shadow)
};

}
