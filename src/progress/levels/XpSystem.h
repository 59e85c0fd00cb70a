#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include "progress/levels/XpSystemDataSO.h"

class ActiveProperties;

// Keeps the player's experience (XP) and level, and gives the rewards of new levels. Raises "OnXpLevelIncreased". Lives
// in the global scene.
class XpSystem : public MonoSingleton<XpSystem>, public IConditionalLogger {
public:
    using RewardType = XpSystemDataSO::RewardType;
    using XpLevelMetaData = XpSystemDataSO::XpLevelMetaData;

    static void AwardXp(int xpToAward, std::string_view reason, bool saveData, bool skipLevelUpSequence);
    static int XpAmount() { return NotNull() ? Instance()->m_xpAmount : 0; }

    static int GetCurrentLevel() { return NotNull() ? GetLevelFromXPAmount(XpAmount()) : 1; }
    static int GetLevelFromXPAmount(int amount) { return Data().GetLevelFromXP(amount); }
    static int GetMaxLevel() { return NotNull() ? Data().NumLevels() : 1; }
    static bool AtMaxLevel() { return GetCurrentLevel() >= GetMaxLevel(); }
    static int GetAbsoluteThresholdForLevel(int level) { return Data().GetAbsoluteThreshold(level); }
    // Returns null for a level that isn't in the table.
    static const XpLevelMetaData* GetLevelMetaData(int level) { return Data().GetMetaDataForXpLevel(level); }
    static const XpLevelMetaData* GetNextLevelMetaData() { return GetLevelMetaData(GetCurrentLevel() + 1); }

    // Within the current level, from 0 to 1.
    static float GetProgress() { return GetProgressForLevel(XpAmount(), GetCurrentLevel()); }
    static float GetProgressForLevel(int currentXP, int currentLevel);
    // Within the current level, for example "50/200".
    static std::string GetProgressString() { return GetProgressStringForLevelAndXP(GetCurrentLevel(), XpAmount()); }
    static std::string GetProgressStringForLevelAndXP(int currentLevel, int currentXP);

    struct LevelUpData; // see LevelUpData.h
    // Listeners are called with the list of rewards for the new levels, just before the player receives these rewards.
    Listeners<const std::vector<LevelUpData>&>& OnLevelUp() { return m_onLevelUp; }

protected:
    void OnCreate() override;

private:
    static const XpSystemDataSO& Data() { return *Instance()->m_xpSystemData; }
    static std::vector<LevelUpData> GetLevelUps(int oldLevel, int newLevel);
    static void Give(const LevelUpData& levelUp);

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    Ref<XpSystemDataSO> m_xpSystemData;

    Listeners<const std::vector<LevelUpData>&> m_onLevelUp;
    int m_xpAmount = 0;

    DESCRIBE(XpSystem, MonoSingleton<XpSystem>, m_xpSystemData)
};
