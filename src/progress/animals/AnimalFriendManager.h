#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/animals/AnimalFriendData.h"

class AnimalFriendStorage;

// The roster of animal friends. It makes their models and lets the player tap them on the builder's page. One for the
// whole game; lives in the global scene.
class AnimalFriendManager : public MonoSingleton<AnimalFriendManager> {
public:
    AnimalFriendStorage& Storage() const { return *m_animalFriendStorage; }

    int AnimalFriendDataCount() const { return int(m_animalFriendData.size()); }
    bool IsValid(int index) const { return index >= 0 && index < AnimalFriendDataCount(); }
    // None for Invalid and None, and with an error for another kind that is not in the roster.
    Ref<AnimalFriendData> GetAnimalFriendData(AnimalFriendType type) const;
    Ref<AnimalFriendData> GetAnimalFriendDataByIndex(int index) const; // may be none
    Ref<AnimalFriend> GetAnimalFriendInstance(AnimalFriendType type, Ref<Object> parent) const;
    void GetFavouriteAnimalFriendsByCharacter(std::string_view characterID, std::vector<AnimalFriendType>& found) const;

    IUnlockable* GetUnlockableAnimalFriend(AnimalFriendType type) const { return GetAnimalFriendData(type).Get(); }
    IUnlockable* GetUnlockableAnimalFriendByIndex(int index) const { return GetAnimalFriendDataByIndex(index).Get(); }
    bool IsAnimalFriendUnlocked(AnimalFriendType type) const;
    int GetAnimalFriendDataUnlockCount() const;
    AnimalFriendType GetRandomUnlockedAnimalFriendType() const; // Invalid while all are locked

protected:
    void OnCreate() override;

private:
    Routine WatchTaps();
    static void Tickle(Vector2 screenPoint);

    void Event_BuilderMenuShown();
    void Event_BuilderMenuHidden() { StopRoutine(m_watchingTaps); }

    // Authored
    Ref<AnimalFriendStorage> m_animalFriendStorage;
    std::vector<Ref<AnimalFriendData>> m_animalFriendData;

    Ref<Running> m_watchingTaps;

    DESCRIBE(AnimalFriendManager, MonoSingleton<AnimalFriendManager>, m_animalFriendStorage, m_animalFriendData)
};
