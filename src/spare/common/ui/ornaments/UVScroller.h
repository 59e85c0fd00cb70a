#pragma once
#include "core/Engine.h"

#include <string>

// Lets a texture of its object's renderer flow, in game time.
class UVScroller : public Component {
protected:
    void OnLateUpdate() override;

private:
    std::string textureName = "_MainTex";
    int materialIndex = 0;
    Vector2 uvAnimationRate, uvOffset;

    DESCRIBE(UVScroller, Component, textureName, materialIndex, uvAnimationRate, uvOffset)
};
