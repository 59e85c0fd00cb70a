#pragma once
#include "common/localisation/Strings.h"
#include "common/messages/AnimalFriendType.h"
#include "engine/graphics/assets/Sprite.h"
#include "progress/animals/AnimalFriendAnimation.h"
#include "progress/rewards/IUnlockable.h"

class AnimalFriend;

// One kind of animal friend: its name, pictures, model and clips. The ProgressionManager decides at each start of the
// game whether it is unlocked.
class AnimalFriendData : public Asset, public IUnlockable {
public:
    AnimalFriendType Type() const { return m_type; }
    std::string_view TypeName() const { return NameOf(m_type); }
    Strings LocalisedNameID() const { return m_localisedNameID; }
    Ref<Sprite> Icon() const { return m_icon; }
    Ref<Sprite> HeadIcon() const { return m_headIcon; }
    const AnimalFriendAnimation& Animation() const { return m_animation; }

    int FavouriteCharactersCount() const { return int(m_favouriteCharacters.size()); }
    std::string_view GetFavouriteCharacterByIndex(int index) const; // empty if the index is out of range
    bool HasFavouriteCharacter(std::string_view characterID) const;

    bool IsUnlocked() const override { return m_isUnlocked; }
    void Unlock() override { m_isUnlocked = true; }
    void Lock() override { m_isUnlocked = false; }

    Ref<AnimalFriend> Instantiate(Ref<Object> parent) const; // null if there is no m_animalFriendPrefab

private:
    AnimalFriendType m_type = AnimalFriendType::Invalid;
    Strings m_localisedNameID = Strings::NONE;
    Ref<Sprite> m_icon, m_headIcon;
    Ref<AnimalFriend> m_animalFriendPrefab;
    // Ids of characters. When one of these characters frees an animal of this AnimalFriendType, the player gets several
    // animals instead of one.
    std::vector<std::string> m_favouriteCharacters;
    AnimalFriendAnimation m_animation;

    bool m_isUnlocked = false;

    DESCRIBE(AnimalFriendData, Asset, m_type, m_localisedNameID, m_icon, m_headIcon, m_animalFriendPrefab,
             m_favouriteCharacters, m_animation)
};
