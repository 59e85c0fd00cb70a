#pragma once
#include "core/Engine.h"
#include "engine/ui/drawing/UiVertices.h"
#include "engine/ui/effects/Shadow.h"

// Outlines a graphic with copies that are drawn behind it, shifted in a circle.
class BetterOutline : public Shadow {
public:
    void ModifyMesh(UiVertices& vertices) override;

private:
    int m_vertexMultiplier = 4; // number of copies of the graphic that form the outline
    // Direction in which the first copy of the graphic is shifted to form the outline. The unit is 360 degrees /
    // m_vertexMultiplier.
    float m_offsetScaler = 0;

    DESCRIBE(BetterOutline, Shadow, m_vertexMultiplier, m_offsetScaler)
};
