#pragma once

#include "common/localisation/Languages.h"
#include "core/Engine.h"
#include <vector>

namespace engine {
class Image;
class Sprite;
}

// Shows the sprite for the current language on an image, and changes the sprite when the language changes.
class LocalisedImage : public Component {
public:
    struct LocalisedSprite {
        Languages language = Languages::EnglishUS;
        Ref<Sprite> sprite;

        DESCRIBE(LocalisedSprite, void, language, sprite)
    };

    Ref<Sprite> SelectLanguageSprite() const;
    void UpdateSprite();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnLanguageChanged(Languages) { UpdateSprite(); }

    Ref<Image> m_imageToLocalise;
    Ref<Sprite> m_defaultSprite;
    std::vector<LocalisedSprite> m_localisedSprites;

    DESCRIBE(LocalisedImage, Component, m_imageToLocalise, m_defaultSprite, m_localisedSprites, UpdateSprite)
};
