#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

namespace engine {
class Image;
class Material;
class Text;
}

// A slot of the character screen for an animal friend that favours the character, with the bonus that it gives him.
class CharacterAffinity : public Component {
public:
    using Slots = std::span<const Ref<CharacterAffinity>>;

    // The slots that he does not need are switched off; of more favourites than slots the first ones show.
    static void SetupCharacterAffinities(Slots slots, std::string_view characterID);
    static void SetAffinityStates(Slots slots, bool isUnlocked);

    void ProvideContext(AnimalFriendType type, int multiplier);

private:
    Ref<Image> m_animalIcon;
    Ref<Text> m_bonusMultiplierText;
    Ref<Material> m_enabledMaterial, m_disabledMaterial;
    CallbackList<> OnSetEnabled, OnSetDisabled;

    DESCRIBE(CharacterAffinity, Component, m_animalIcon, m_bonusMultiplierText, m_enabledMaterial, m_disabledMaterial,
             OnSetEnabled, OnSetDisabled)
};
