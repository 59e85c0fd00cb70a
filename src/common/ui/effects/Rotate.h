#pragma once
#include "core/Engine.h"
#include "engine/ui/drawing/UiVertices.h"
#include "engine/ui/effects/MeshEffect.h"

// Turns the picture of a single quad clockwise within its box. Any other graphic stays as it is.
class Rotate : public MeshEffect {
public:
    ENUMERATION(Rotation, None, Quarter, Half, ThreeQuarter)

    void ModifyMesh(UiVertices& vertices) override;

private:
    Rotation rotation = Rotation::None;

    DESCRIBE(Rotate, MeshEffect, rotation)
};
