#pragma once
#include "core/Engine.h"
#include "engine/ui/drawing/UiVertices.h"
#include "engine/ui/effects/Shadow.h"

// An outline of any number of copies in a circle behind the graphic.
class BetterOutline : public Shadow {
public:
    void ModifyMesh(UiVertices& vertices) override;

private:
    int m_vertexMultiplier = 4; // copies
    float m_offsetScaler = 0;   // by how many of their steps the first is turned from straight up

    DESCRIBE(BetterOutline, Shadow, m_vertexMultiplier, m_offsetScaler)
};
