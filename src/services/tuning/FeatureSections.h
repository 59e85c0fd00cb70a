#pragma once
#include "common/messages/Enumerations.h"
#include "common/time/TimeOfDay.h"
#include "engine/text/Date.h"
#include "services/tuning/PayloadNetworkMessage.h"
#include "services/tuning/conditions/DisplayConditions.h"

// The sections of GameData that tune the front end, zones, bosses and services.

namespace GameServerAPI {
enum class Iso2CountryCode : int;
struct GameDataAnalytics;
struct GameDataBosses;
struct GameDataCloudSave;
struct GameDataCrossPromotionDialog;
struct GameDataDayNightCycle;
struct GameDataEmailRegistration;
struct GameDataFriendScoreHUD;
struct GameDataMissions;
struct GameDataMunchor;
struct GameDataNewsfeed;
struct GameDataRateMeDialog;
struct GameDataRunSummary;
struct GameDataTumblink;
struct GameDataUpgradeScreen;
struct GameDataZone;
}

// The time in which one category of events is reported at once.
struct GameData_Analytics : PayloadNetworkMessage<GameServerAPI::GameDataAnalytics, GameData_Analytics> {
    bool IsHighFrequencyAnalyticsActive() const; // never while the clock is not trusted

    GameServerAPI::AnalyticsCategory category = GameServerAPI::AnalyticsCategory::AdOpportunity;
    engine::DateTime highFrequencyStart = engine::DateTime::UnixEpoch(),
                     highFrequencyEnd = engine::DateTime::UnixEpoch();

    DESCRIBE(GameData_Analytics, void, category, highFrequencyStart, highFrequencyEnd)
};

struct GameData_Bosses : PayloadNetworkMessage<GameServerAPI::GameDataBosses, GameData_Bosses> {
    ENUMERATION(BossIdentifiers, Invalid = -1, Thrudd, Hexmor, Vorzo)

    bool IsBossEnabled(BossIdentifiers boss) const;

    bool hexmorEnabled = true, vorzoEnabled = true, thruddEnabled = false;

    DESCRIBE(GameData_Bosses, void, hexmorEnabled, vorzoEnabled, thruddEnabled)
};

// The save is uploaded only while both are on.
struct GameData_CloudSave : PayloadNetworkMessage<GameServerAPI::GameDataCloudSave, GameData_CloudSave> {
    bool saveToCloud = true, loadFromCloud = true;

    DESCRIBE(GameData_CloudSave, void, saveToCloud, loadFromCloud)
};

struct GameData_CrossPromotionDialog
    : PayloadNetworkMessage<GameServerAPI::GameDataCrossPromotionDialog, GameData_CrossPromotionDialog> {
    bool EvaluateDisplayConditions() const { return m_conditions.Evaluate().value_or(false); }
    void Derive(const GameServerAPI::GameDataCrossPromotionDialog& message);

private:
    DisplayConditions m_conditions;

    DESCRIBE(GameData_CrossPromotionDialog, void)
};

struct GameData_DayNightCycle : PayloadNetworkMessage<GameServerAPI::GameDataDayNightCycle, GameData_DayNightCycle> {
    std::optional<TimeOfDay> GetForcedTimeOfDay() const { return engine::ParseEnumeration<TimeOfDay>(forcedTimeOfDay); }

    int springHitsNeededToChangeTimeOfDay = 1;
    std::string forcedTimeOfDay;

    DESCRIBE(GameData_DayNightCycle, void, springHitsNeededToChangeTimeOfDay, forcedTimeOfDay)
};

// The newsletter's sign-up. A reward is either a store entry or cards of a character.
struct GameData_EmailRegistration
    : PayloadNetworkMessage<GameServerAPI::GameDataEmailRegistration, GameData_EmailRegistration> {
    bool allowAccess = false;
    std::string defaultRewardID, defaultRewardCharacter, fallbackRewardID, fallbackRewardCharacter;
    int defaultRewardQuantity = 0, fallbackRewardQuantity = 0;
    bool defaultRewardIsCards = false, fallbackRewardIsCards = false;
    std::string countryLocalisationPrefix, languageLocalisationPrefix; // of text ids
    std::vector<GameServerAPI::Iso2CountryCode> priorityCountries, excludedCountries;
    std::vector<std::string> languageCultureIDs;

    DESCRIBE(GameData_EmailRegistration, void, allowAccess, defaultRewardID, defaultRewardCharacter, fallbackRewardID,
             fallbackRewardCharacter, defaultRewardQuantity, fallbackRewardQuantity, defaultRewardIsCards,
             fallbackRewardIsCards, countryLocalisationPrefix, languageLocalisationPrefix, priorityCountries,
             excludedCountries, languageCultureIDs)
};

struct GameData_FriendScoreHUD : PayloadNetworkMessage<GameServerAPI::GameDataFriendScoreHUD, GameData_FriendScoreHUD> {
    bool enabled = false, enableCountdown = true;

    DESCRIBE(GameData_FriendScoreHUD, void, enabled, enableCountdown)
};

struct GameData_Missions : PayloadNetworkMessage<GameServerAPI::GameDataMissions, GameData_Missions> {
    int numberOfMissionsBeforeCooldown = 10;
    float minutesFromMidnightBeforeRefresh = 0;
    float cooldownDurationMinutes = 120, replacementCooldownMinutes = 60, skipWaitCooldownMinutes = 120;
    int maxPendingCollection = 1;
    bool keepMissionCardsOnScreen = true;

    DESCRIBE(GameData_Missions, void, numberOfMissionsBeforeCooldown, minutesFromMidnightBeforeRefresh,
             cooldownDurationMinutes, replacementCooldownMinutes, skipWaitCooldownMinutes, maxPendingCollection,
             keepMissionCardsOnScreen)
};

struct GameData_Newsfeed : PayloadNetworkMessage<GameServerAPI::GameDataNewsfeed, GameData_Newsfeed> {
    bool enabled = false;

    DESCRIBE(GameData_Newsfeed, void, enabled)
};

// The power pills of the crossover.
struct GameData_Munchor : PayloadNetworkMessage<GameServerAPI::GameDataMunchor, GameData_Munchor> {
    float powerPillDropFrequencyPercent = 75, powerPillFillPercent = 100;
    float powerPillBaseSeparationMultiplier = 0.5f, powerPillChanceMultiplier = 2;

    DESCRIBE(GameData_Munchor, void, powerPillDropFrequencyPercent, powerPillFillPercent,
             powerPillBaseSeparationMultiplier, powerPillChanceMultiplier)
};

// The main menu's link to a video platform for children.
struct GameData_Tumblink : PayloadNetworkMessage<GameServerAPI::GameDataTumblink, GameData_Tumblink> {
    bool IsEnabled() const; // for this player

    bool enabled = true;
    int maximumAge = 13;
    std::string url = "https://videos.example/zolt-vrisk";

    DESCRIBE(GameData_Tumblink, void, enabled, maximumAge, url)
};

struct GameData_RateMeDialog : PayloadNetworkMessage<GameServerAPI::GameDataRateMeDialog, GameData_RateMeDialog> {
    bool enabled = true, disableAfterVersionAccepted = false;
    int firstKorvexAward = 5, subsequentKorvexAwards = 1;
    int minRunCount = 4, intervalInRuns = 7, minRunsSession = 2, minRunsToday = -1;
    bool showMaxOncePerDay = true;

    DESCRIBE(GameData_RateMeDialog, void, enabled, disableAfterVersionAccepted, firstKorvexAward,
             subsequentKorvexAwards, minRunCount, intervalInRuns, minRunsSession, minRunsToday, showMaxOncePerDay)
};

// Where the cards collected in a run are shown.
struct GameData_RunSummary : PayloadNetworkMessage<GameServerAPI::GameDataRunSummary, GameData_RunSummary> {
    bool showOnReviveMenu = true, showOnPauseMenu = true, showInGameOverFlow = false;

    DESCRIBE(GameData_RunSummary, void, showOnReviveMenu, showOnPauseMenu, showInGameOverFlow)
};

struct GameData_UpgradeScreen : PayloadNetworkMessage<GameServerAPI::GameDataUpgradeScreen, GameData_UpgradeScreen> {
    bool enableCarouselUpgrades = false;

    DESCRIBE(GameData_UpgradeScreen, void, enableCarouselUpgrades)
};

// A zone that has no such record is not available.
struct GameData_Zone : PayloadNetworkMessage<GameServerAPI::GameDataZone, GameData_Zone> {
    struct AnimalFriendData {
        AnimalFriendType animalFriendType = AnimalFriendType::Invalid;
        float awardChance = 100; // a weight

        DESCRIBE(AnimalFriendData, void, animalFriendType, awardChance)
    };

    const AnimalFriendData* GetAnimalFriendData(AnimalFriendType type) const; // may be none
    float GetAwardChanceAnimalFriend(AnimalFriendType type) const;

    bool enabled = true;
    TrackZone uniqueId = TrackZone::Invalid;
    std::vector<AnimalFriendData> animalFriendsFromGrizmeks;

    DESCRIBE(GameData_Zone, void, enabled, uniqueId, animalFriendsFromGrizmeks)
};
