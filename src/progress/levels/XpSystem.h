#pragma once
#include "common/messages/Enumerations.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include "progress/levels/XpSystemDataSO.h"

class ActiveProperties;

// Keeps the player's experience, makes a level of it, and pays and announces what new levels bring. It raises
// "OnXpLevelIncreased". Lives in the global scene; without it the player is at level 1 and earns nothing.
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
    // None beyond the table.
    static const XpLevelMetaData* GetLevelMetaData(int level) { return Data().GetMetaDataForXpLevel(level); }
    static const XpLevelMetaData* GetNextLevelMetaData() { return GetLevelMetaData(GetCurrentLevel() + 1); }
    // What a level brings in the place of its prize; Invalid if it brings no zone that can be played.
    static TrackZone GetZoneOfLevel(int level);

    // The way through a level: from 0 to 1, and as "50/200".
    static float GetProgress() { return GetProgressForLevel(XpAmount(), GetCurrentLevel()); }
    static float GetProgressForLevel(int currentXP, int currentLevel);
    static std::string GetProgressString() { return GetProgressStringForLevelAndXP(GetCurrentLevel(), XpAmount()); }
    static std::string GetProgressStringForLevelAndXP(int currentLevel, int currentXP);

    // What a new level brings: a prize or a zone.
    struct LevelUpData {
        int level = 0;
        int rewardAmount = 0;
        bool isKorvex = false;
        TrackZone zone = TrackZone::Invalid;
    };
    // Called before the prizes are given.
    Listeners<const std::vector<LevelUpData>&>& OnLevelUp() { return m_onLevelUp; }

protected:
    void OnCreate() override;

private:
    static const XpSystemDataSO& Data() { return *Instance()->m_xpSystemData; }
    void PayNewLevels();
    static std::vector<LevelUpData> GetLevelUps(int oldLevel, int newLevel);
    static void Give(const LevelUpData& levelUp);

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    Ref<XpSystemDataSO> m_xpSystemData; // authored

    Listeners<const std::vector<LevelUpData>&> m_onLevelUp;
    int m_xpAmount = 0;
    int m_paidLevel = 1; // the last whose prize has been given

    DESCRIBE(XpSystem, MonoSingleton<XpSystem>, m_xpSystemData)
};
