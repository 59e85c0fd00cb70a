#pragma once
#include "core/Engine.h"
#include "engine/ui/drawing/UiVertices.h"
#include "engine/ui/effects/MeshEffect.h"

// Mirrors a graphic within its own bounds, even while this component is disabled.
class Flip : public MeshEffect {
public:
    void SetHorizontalFlip(bool flipped) { Write(flipHorizontal, flipped); }
    void SetVerticalFlip(bool flipped) { Write(flipVertical, flipped); }
    void FlipHorizontal() { SetHorizontalFlip(!flipHorizontal); }
    void FlipVertical() { SetVerticalFlip(!flipVertical); }

    void ModifyMesh(UiVertices& vertices) override;

private:
    bool flipHorizontal = false, flipVertical = false;

    DESCRIBE(Flip, MeshEffect, flipHorizontal, flipVertical, SetHorizontalFlip, SetVerticalFlip, FlipHorizontal,
             FlipVertical)
};
