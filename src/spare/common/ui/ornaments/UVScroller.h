#pragma once
#include "core/Engine.h"
#include <string>

// Scrolls a texture on the renderer of its object. Stops while the game is paused.
class UVScroller : public Component {
protected:
    void OnLateUpdate() override;

private:
    std::string textureName = "_MainTex";
    int materialIndex = 0;
    Vector2 uvAnimationRate, uvOffset;

    DESCRIBE(UVScroller, Component, textureName, materialIndex, uvAnimationRate, uvOffset)
};
