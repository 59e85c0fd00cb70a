#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
}

// Makes an image, for example a shadow, always show the same sprite as another image.
class MatchImageSprite : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Match();

    Ref<Image> m_imageToMatch, m_imageToUpdate;

    DESCRIBE(MatchImageSprite, Component, m_imageToMatch, m_imageToUpdate)
};
