#pragma once
#include "common/messages/Enumerations.h"
#include "progress/stats/EnemyKill.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
class AnimalFriendData;

// How many animals of one kind the player has freed. Others get it read-only.
class AnimalFriendStorageElement {
public:
    explicit AnimalFriendStorageElement(int multiplier) : m_multiplier(multiplier) {}

    int RunCount() const { return m_runCount; }
    int RunCountWithCharacterBonus() const { return m_runCount * m_multiplier; }
    int TotalCount() const { return m_totalCount; } // with this run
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
    void CharacterBonus(); // each animal of the run earns it once

private:
    int m_multiplier;
    int m_runCount = 0, m_totalCount = 0, m_previousTotalCount = 0, m_bonus = 0;
    bool m_isCharacterBonus = false;
};
using IAnimalFriendStorageElement = const AnimalFriendStorageElement;

// Decides whether a beaten enemy sets an animal free and which, and counts them for the run and for life. It stands
// beside the AnimalFriendManager, through which others reach it.
class AnimalFriendStorage : public Component {
public:
    static constexpr AnimalFriendType fallbackType = AnimalFriendType::Tweelo;

    void Initialise(std::span<const Ref<AnimalFriendData>> roster);

    // None, with an error, for a kind that is not in the roster.
    IAnimalFriendStorageElement* GetAnimalFriendStorageElement(AnimalFriendType type) const;
    int TotalCount(AnimalFriendType type) const; // 0 for such a kind
    void AlterAnimalCount(AnimalFriendType type, int delta);

    bool CanAnimalFriendBeFreed(EnemyKill kill) const;
    float GetGlobalAnimalFriendFreeingChance() const;
    const GameData_Zone* GetZoneAnimalFriendFreeingChance(TrackZone zone) const; // may be none
    float GetTotalChance(const GameData_Zone& zone) const;
    AnimalFriendType GetAnimalFriendFreed(const GameData_Zone& zone) const;
    // Counts one that has been set free in the present zone; Invalid if it has none.
    AnimalFriendType FreeAnimalFriend();
    void CheckCharacterBonus();

private:
    struct Kind {
        Ref<AnimalFriendData> data;
        std::string property;
        AnimalFriendStorageElement element;
    };

    int IndexOf(AnimalFriendType type) const; // -1, with an error

    void Event_OnNewGameStarted();
    void Event_GameDataUpdated(GameData& gameData, GameData::GameDataTypes) { m_gameData = gameData; }
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    // Authored
    float m_maxDistanceAfterWhichGlobalAnimalFriendFreeingChanceFlatten = 4000;
    Curve m_globalAnimalFriendFreeingChanceCurve; // over the share of that distance
    int m_multiplier = 2;                         // for a kind whose favourite character has run

    std::vector<Kind> m_animalFriendsStored; // in the roster's order
    Ref<GameData> m_gameData;

    DESCRIBE(AnimalFriendStorage, Component, m_maxDistanceAfterWhichGlobalAnimalFriendFreeingChanceFlatten,
             m_globalAnimalFriendFreeingChanceCurve, m_multiplier)
};
