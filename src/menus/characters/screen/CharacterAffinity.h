#pragma once
#include "common/messages/AnimalFriendType.h"
#include "core/Engine.h"

namespace engine {
class Image;
class Material;
class Text;
}

// A slot on the character screen that shows an animal friend, and the bonus that this animal gives to the character.
class CharacterAffinity : public Component {
public:
    using Slots = std::span<const Ref<CharacterAffinity>>;

    // Fills the slots with the animals whose favourite is this character. Deactivates unused slots. If there are more
    // animals than slots, shows only the first ones.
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
