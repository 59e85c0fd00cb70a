#include "menus/characters/screen/CharacterAffinity.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "progress/animals/AnimalFriendData.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"

REGISTER_TYPE(CharacterAffinity);

void CharacterAffinity::SetupCharacterAffinities(Slots slots, std::string_view characterID) {
    const AnimalFriendManager& animals = *AnimalFriendManager::Instance();
    std::vector<AnimalFriendType> favourites;
    animals.GetFavouriteAnimalFriendsByCharacter(characterID, favourites);
    for (std::size_t slot = 0; slot < slots.size(); ++slot) {
        slots[slot]->GetObject().SetActive(slot < favourites.size());
        if (slot >= favourites.size()) continue;
        const AnimalFriendType type = favourites[slot];
        slots[slot]->ProvideContext(type,
                                    animals.Storage().GetAnimalFriendStorageElement(type)->CharacterBonusMultiplier());
    }
}

void CharacterAffinity::SetAffinityStates(Slots slots, bool isUnlocked) {
    for (const Ref<CharacterAffinity>& slot : slots) {
        if (!slot->GetObject().SwitchedOn()) continue;
        slot->m_animalIcon->SetMaterial(isUnlocked ? slot->m_enabledMaterial : slot->m_disabledMaterial);
        (isUnlocked ? slot->OnSetEnabled : slot->OnSetDisabled)();
    }
}

void CharacterAffinity::ProvideContext(AnimalFriendType type, int multiplier) {
    m_animalIcon->SetSprite(AnimalFriendManager::Instance()->GetAnimalFriendData(type)->HeadIcon());
    m_bonusMultiplierText->SetText(fmt::format("x{}", multiplier));
}
