#pragma once
#include "common/messages/AnimalFriendType.h"
#include "common/messages/TrackZone.h"
#include "progress/stats/EnemyKill.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
class AnimalFriendData;

// Counts the animals of one kind that the player has freed.
class AnimalFriendStorageElement {
public:
    explicit AnimalFriendStorageElement(int multiplier) : m_multiplier(multiplier) {}

    int RunCount() const { return m_runCount; }
    int RunCountWithCharacterBonus() const { return m_runCount * m_multiplier; }
    int TotalCount() const { return m_totalCount; } // animals freed in all runs, including the current run
    int PreviousTotalCount() const { return m_previousTotalCount; }
    int TotalCountWithoutCharacterBonus() const { return m_totalCount - m_bonus; }
    int GainedCountWithoutCharacterBonus() const { return TotalCountWithoutCharacterBonus() - m_previousTotalCount; }
    int CharacterBonusMultiplier() const { return m_multiplier; }
    bool HasCharacterBonus() const { return m_isCharacterBonus && m_runCount != 0; }

    void SetTotal(int total) { m_totalCount = m_previousTotalCount = total; }
    void AlterAmount(int delta) { m_totalCount = TruncateToInt(double(m_totalCount) + delta); }
    void ResetTotalCount() { m_totalCount = m_previousTotalCount; }
    void ResetRunCount();
    void Increase();
    // Makes each animal of this run count `m_multiplier` times. Can be called again: the bonus is added only once.
    void CharacterBonus();

private:
    int m_multiplier;
    int m_runCount = 0, m_totalCount = 0, m_previousTotalCount = 0, m_bonus = 0;
    bool m_isCharacterBonus = false;
};
using IAnimalFriendStorageElement = const AnimalFriendStorageElement;

// Decides whether a beaten enemy sets an animal free, and which kind. Counts the freed animals for the run and in
// total. Reached through AnimalFriendManager::Storage.
class AnimalFriendStorage : public Component {
public:
    static constexpr AnimalFriendType fallbackType = AnimalFriendType::Tweelo;

    void Initialise(std::span<const Ref<AnimalFriendData>> roster);

    // Returns null and logs an error if the type is unknown.
    IAnimalFriendStorageElement* GetAnimalFriendStorageElement(AnimalFriendType type) const;
    int TotalCount(AnimalFriendType type) const; // 0 for an unknown type
    void AlterAnimalCount(AnimalFriendType type, int delta);

    bool CanAnimalFriendBeFreed(EnemyKill kill) const;
    float GetGlobalAnimalFriendFreeingChance() const;
    // Returns null if the tuning data doesn't contain the zone.
    const GameData_Zone* GetZoneAnimalFriendFreeingChance(TrackZone zone) const;
    float GetTotalChance(const GameData_Zone& zone) const;
    AnimalFriendType GetAnimalFriendFreed(const GameData_Zone& zone) const;
    // Frees a random animal of the current zone and counts it. Returns Invalid if the tuning data doesn't contain the
    // zone.
    AnimalFriendType FreeAnimalFriend();
    void CheckCharacterBonus();

private:
    struct Kind {
        Ref<AnimalFriendData> data;
        std::string property;
        AnimalFriendStorageElement element;
    };

    int IndexOf(AnimalFriendType type) const; // -1 and a logged error for an unknown type

    void Event_OnNewGameStarted();
    void Event_GameDataUpdated(GameData& gameData, GameData::GameDataTypes) { m_gameData = gameData; }
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    float m_maxDistanceAfterWhichGlobalAnimalFriendFreeingChanceFlatten = 4000;
    // Chance that a beaten enemy frees an animal. x is the distance run, as a fraction (0 to 1) of
    // m_maxDistanceAfterWhichGlobalAnimalFriendFreeingChanceFlatten.
    Curve m_globalAnimalFriendFreeingChanceCurve;
    int m_multiplier = 2; // an animal freed by its favourite character counts this many times

    std::vector<Kind> m_animalFriendsStored; // contains every kind of animal, even if its count is 0
    Ref<GameData> m_gameData;

    DESCRIBE(AnimalFriendStorage, Component, m_maxDistanceAfterWhichGlobalAnimalFriendFreeingChanceFlatten,
             m_globalAnimalFriendFreeingChanceCurve, m_multiplier)
};
