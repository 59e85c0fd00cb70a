#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/animals/AnimalFriendData.h"

class AnimalFriendStorage;
namespace engine {
class SpawnPool;
}

// The roster of animal friends. It makes their models, shows a freed one in the run, and lets the player tap them on
// the builder's page. One for the whole game; lives in the global scene.
class AnimalFriendManager : public MonoSingleton<AnimalFriendManager> {
public:
    static constexpr int AnimalFriendFXPoolCount = 3;
    static constexpr std::string_view AnimalFriendFreeFX = "AnimalFriendFreeFX";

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

    void FireAnimalFriendFreeFX(AnimalFriendType type, const Object& where);

protected:
    void OnCreate() override;

private:
    Routine CarryAlong();
    Routine WatchTaps();
    static void Tickle(Vector2 screenPoint);
    void SetRandomShare(float share);

    void Event_TutorialSystemRestarted() { SetRandomShare(0); } // straight up, where the lesson points
    void Event_TutorialDisabled();
    void Event_BuilderMenuShown();
    void Event_BuilderMenuHidden() { StopRoutine(m_watchingTaps); }

    // Authored
    Ref<ParticleEffect> m_animalFriendFreeFX; // a template; its own placement counts from the enemy and the track
    Ref<AnimalFriendStorage> m_animalFriendStorage;
    std::vector<Ref<AnimalFriendData>> m_animalFriendData;

    Ref<SpawnPool> m_spawnPoolFX;
    Ref<Running> m_carrying, m_watchingTaps;

    DESCRIBE(AnimalFriendManager, MonoSingleton<AnimalFriendManager>, m_animalFriendFreeFX, m_animalFriendStorage,
             m_animalFriendData)
};
