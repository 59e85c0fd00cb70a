/*
 * Sets the object's scale again on every late update, so a change of character takes effect
 * without an event.
 */
#include "spare/progress/characters/portraits/CharacterTransformScaleOverride.h"
#include "engine/text/Strings.h"
#include "progress/characters/Carousel.h"
#include <algorithm>

REGISTER_TYPE(CharacterTransformScaleOverride);

std::string& CharacterTransformScaleOverride::CharacterToUse() {
    struct Choice {
        std::string id;
    };
    return Shared<Choice>().id;
}

void CharacterTransformScaleOverride::OnLateUpdate() {
    const std::string& id = Trimmed(CharacterToUse()).empty() ? Carousel::FrontCharacterID() : CharacterToUse();
    const auto own = std::ranges::find(m_overrides, id, &CharacterScaleSettings::characterID);
    const float factor = own == m_overrides.end() ? 1 : own->scaleMultiplier;
    // Starts from the scale saved in OnCreate, so factors don't build up: 2 times 1.5 stays 3 on
    // each frame.
    GetObject().SetLocalScale(m_originalScale * (factor * m_globalScaleMultiplier));
}
