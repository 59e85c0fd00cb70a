/*
 * Chooses a sprite by the current language when the component is enabled and when the language
 * changes. It listens only while enabled, so the update on enabling also catches a change made in
 * the meantime.
 */
#include "spare/common/ui/loaders/LocalisedImage.h"
#include "common/localisation/Language.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include <algorithm>

REGISTER_TYPE(LocalisedImage);

Ref<Sprite> LocalisedImage::SelectLanguageSprite() const {
    const auto found = std::ranges::find(m_localisedSprites, Language::GetLanguage(), &LocalisedSprite::language);
    // A missing entry and an entry without a sprite both lead to the default.
    return found != m_localisedSprites.end() && found->sprite ? found->sprite : m_defaultSprite;
}

void LocalisedImage::UpdateSprite() { m_imageToLocalise->SetSprite(SelectLanguageSprite()); }

void LocalisedImage::OnEnable() {
    Language::OnLanguageChanged() += Bind<&LocalisedImage::OnLanguageChanged>(this);
    UpdateSprite();
}

void LocalisedImage::OnDisable() { Language::OnLanguageChanged() -= Bind<&LocalisedImage::OnLanguageChanged>(this); }
