#pragma once
#include "core/Engine.h"
#include "engine/ui/drawing/UiVertices.h"
#include "engine/ui/effects/MeshEffect.h"

// Turns an image clockwise by 90, 180 or 270 degrees. The image still fills the same rectangle. Only works for an image
// that is drawn as a single rectangle.
class Rotate : public MeshEffect {
public:
    ENUMERATION(Rotation, None, Quarter, Half, ThreeQuarter)

    void ModifyMesh(UiVertices& vertices) override;

private:
    Rotation rotation = Rotation::None;

    DESCRIBE(Rotate, MeshEffect, rotation)
};
