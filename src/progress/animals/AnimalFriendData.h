#pragma once
#include "common/localisation/Strings.h"
#include "common/messages/Enumerations.h"
#include "engine/graphics/assets/Sprite.h"
#include "progress/animals/AnimalFriendAnimation.h"
#include "progress/rewards/IUnlockable.h"

class AnimalFriend;

// One kind of animal friend: its name, pictures, model and clips. The ProgressionManager unlocks it; that is not saved.
class AnimalFriendData : public Asset, public IUnlockable {
public:
    AnimalFriendType Type() const { return m_type; }
    std::string_view TypeName() const { return NameOf(m_type); }
    Strings LocalisedNameID() const { return m_localisedNameID; }
    Ref<Sprite> Icon() const { return m_icon; }
    Ref<Sprite> HeadIcon() const { return m_headIcon; }
    const AnimalFriendAnimation& Animation() const { return m_animation; }

    int FavouriteCharactersCount() const { return int(m_favouriteCharacters.size()); }
    std::string_view GetFavouriteCharacterByIndex(int index) const; // empty outside the list
    bool HasFavouriteCharacter(std::string_view characterID) const;

    bool IsUnlocked() const override { return m_isUnlocked; }
    void Unlock() override { m_isUnlocked = true; }
    void Lock() override { m_isUnlocked = false; }

    Ref<AnimalFriend> Instantiate(Ref<Object> parent) const; // none without a template

private:
    AnimalFriendType m_type = AnimalFriendType::Invalid;
    Strings m_localisedNameID = Strings::NONE;
    Ref<Sprite> m_icon, m_headIcon;
    Ref<AnimalFriend> m_animalFriendPrefab;
    std::vector<std::string> m_favouriteCharacters; // a run with one of them frees more of this kind
    AnimalFriendAnimation m_animation;

    bool m_isUnlocked = false;

    DESCRIBE(AnimalFriendData, Asset, m_type, m_localisedNameID, m_icon, m_headIcon, m_animalFriendPrefab,
             m_favouriteCharacters, m_animation)
};
