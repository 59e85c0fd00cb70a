#pragma once

#include "core/Engine.h"
#include "progress/characters/portraits/CharacterFullImageLoader.h"
#include <string>

namespace engine {
class Image;
}

// Shows a character's portrait in an image. The portrait is loaded only while the component is active.
class CharacterFullImageLoaderUI : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override { m_characterFullImageLoader.UnloadSprite(); }

private:
    Ref<Image> m_image;
    std::string m_character;

    CharacterFullImageLoader m_characterFullImageLoader;

    DESCRIBE(CharacterFullImageLoaderUI, Component, m_image, m_character)
};
