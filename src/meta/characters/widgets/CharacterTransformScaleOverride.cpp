#include "meta/characters/widgets/CharacterTransformScaleOverride.h"

#include "meta/characters/Carousel.h"

#include <algorithm>

REGISTER_TYPE(CharacterTransformScaleOverride);

void CharacterTransformScaleOverride::OnLateUpdate() {
    const auto own = std::ranges::find(m_overrides, Carousel::FrontCharacterID(), &CharacterScaleSettings::characterID);
    const float factor = own == m_overrides.end() ? 1 : own->scaleMultiplier;
    GetObject().SetLocalScale(m_originalScale * (factor * m_globalScaleMultiplier));
}
