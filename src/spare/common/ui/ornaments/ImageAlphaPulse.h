#pragma once
#include "core/Engine.h"
#include <vector>

namespace engine {
class Image;
}

// Fades images in and out, each at its own pace. Stops while the game is paused.
class ImageAlphaPulse : public Component {
protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    struct ImageToAnimate {
        Ref<Image> m_animatedImage;
        float m_startAlpha = 1; // the phase of the pulse in radians, not an alpha value
        float m_pulseSpeed = 1, m_maxRandomOffset = 0;
        float m_speedTotal = 0;

        DESCRIBE(ImageToAnimate, void, m_animatedImage, m_startAlpha, m_pulseSpeed, m_maxRandomOffset)
    };

    std::vector<ImageToAnimate> m_animatedImages;

    DESCRIBE(ImageAlphaPulse, Component, m_animatedImages)
};
