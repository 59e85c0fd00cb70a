/*
 * Looks up a kind's favourite characters and creates animals of that kind from its prefab.
 */
#include "progress/animals/AnimalFriendData.h"
#include "progress/animals/AnimalFriend.h"

REGISTER_TYPE(AnimalFriendData);

std::string_view AnimalFriendData::GetFavouriteCharacterByIndex(int index) const {
    if (index < 0 || index >= FavouriteCharactersCount()) return {};
    return m_favouriteCharacters[index];
}

bool AnimalFriendData::HasFavouriteCharacter(std::string_view characterID) const {
    return std::ranges::find(m_favouriteCharacters, characterID) != m_favouriteCharacters.end();
}

Ref<AnimalFriend> AnimalFriendData::Instantiate(Ref<Object> parent) const {
    if (!m_animalFriendPrefab) return {};
    AnimalFriend& animal = CopyOf(*m_animalFriendPrefab, parent);
    // An OnEnable that runs before this call does nothing, so Initialise is what starts the first
    // idle clip.
    animal.Initialise(*this);
    return animal;
}
