#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/animals/AnimalFriendData.h"

class AnimalFriendStorage;

// The list of all animal friends. Creates their models. While the builder is open, makes an animal react when the
// player taps it. Lives in the global scene.
class AnimalFriendManager : public MonoSingleton<AnimalFriendManager> {
public:
    AnimalFriendStorage& Storage() const { return *m_animalFriendStorage; }

    int AnimalFriendDataCount() const { return int(m_animalFriendData.size()); }
    bool IsValid(int index) const { return index >= 0 && index < AnimalFriendDataCount(); }
    // Returns null if there is no animal friend of this type. Also logs an error, unless the type is Invalid or None.
    Ref<AnimalFriendData> GetAnimalFriendData(AnimalFriendType type) const;
    Ref<AnimalFriendData> GetAnimalFriendDataByIndex(int index) const; // null if the index is out of range
    Ref<AnimalFriend> GetAnimalFriendInstance(AnimalFriendType type, Ref<Object> parent) const;
    void GetFavouriteAnimalFriendsByCharacter(std::string_view characterID, std::vector<AnimalFriendType>& found) const;

    IUnlockable* GetUnlockableAnimalFriend(AnimalFriendType type) const { return GetAnimalFriendData(type).Get(); }
    IUnlockable* GetUnlockableAnimalFriendByIndex(int index) const { return GetAnimalFriendDataByIndex(index).Get(); }
    bool IsAnimalFriendUnlocked(AnimalFriendType type) const;
    int GetAnimalFriendDataUnlockCount() const;
    AnimalFriendType GetRandomUnlockedAnimalFriendType() const; // Invalid if all are locked

protected:
    void OnCreate() override;

private:
    Routine WatchTaps();
    static void Tickle(Vector2 screenPoint);

    void Event_BuilderMenuShown();
    void Event_BuilderMenuHidden() { StopRoutine(m_watchingTaps); }

    Ref<AnimalFriendStorage> m_animalFriendStorage;
    std::vector<Ref<AnimalFriendData>> m_animalFriendData;

    Ref<Running> m_watchingTaps;

    DESCRIBE(AnimalFriendManager, MonoSingleton<AnimalFriendManager>, m_animalFriendStorage, m_animalFriendData)
};
