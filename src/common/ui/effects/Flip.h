#pragma once
#include "core/Engine.h"
#include "engine/ui/drawing/UiVertices.h"
#include "engine/ui/effects/MeshEffect.h"

// Mirrors a graphic within its own bounds, even while this component is disabled.
class Flip : public MeshEffect {
public:
    // These four change only the flags. The picture follows at its next rebuild, or after ForceUpdate.
    void SetHorizontalFlip(bool flipped) { flipHorizontal = flipped; }
    void SetVerticalFlip(bool flipped) { flipVertical = flipped; }
    void FlipHorizontal() { SetHorizontalFlip(!flipHorizontal); }
    void FlipVertical() { SetVerticalFlip(!flipVertical); }
    void ForceUpdate() { MarkGraphic(); }

    void ModifyMesh(UiVertices& vertices) override;

private:
    bool flipHorizontal = false, flipVertical = false;

    DESCRIBE(Flip, MeshEffect, flipHorizontal, flipVertical, SetHorizontalFlip, SetVerticalFlip, FlipHorizontal,
             FlipVertical, ForceUpdate)
};
