#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
}

// Keeps one image showing the sprite of another, as a shadow or a glow does.
class MatchImageSprite : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Match();

    Ref<Image> m_imageToMatch, m_imageToUpdate;

    DESCRIBE(MatchImageSprite, Component, m_imageToMatch, m_imageToUpdate)
};
