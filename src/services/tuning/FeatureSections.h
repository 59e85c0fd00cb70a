#pragma once
#include "common/messages/schema/FeatureMessages.h"
#include "common/time/TimeOfDay.h"
#include "engine/text/Date.h"
#include "services/tuning/PayloadNetworkMessage.h"
#include "services/tuning/conditions/DisplayConditions.h"

// A setting from the server that makes the game collect all analytics events of one category for a certain period.
struct GameData_Analytics : PayloadNetworkMessage<GameServerAPI::GameDataAnalytics, GameData_Analytics> {
    // True from highFrequencyStart to highFrequencyEnd. Always false until a server has confirmed the current time,
    // because the device's clock may be wrong.
    bool IsHighFrequencyAnalyticsActive() const;

    GameServerAPI::AnalyticsCategory category = GameServerAPI::AnalyticsCategory::AdOpportunity;
    engine::DateTime highFrequencyStart = engine::DateTime::UnixEpoch(),
                     highFrequencyEnd = engine::DateTime::UnixEpoch();

    DESCRIBE(GameData_Analytics, void, category, highFrequencyStart, highFrequencyEnd)
};

struct GameData_Bosses : PlainSection<GameServerAPI::GameDataBosses, GameData_Bosses> {
    GameData_Bosses() : PlainSection({.hexmorEnabled = true, .vorzoEnabled = true}) {}

    ENUMERATION(BossIdentifiers, Invalid = -1, Thrudd, Hexmor, Vorzo)

    bool IsBossEnabled(BossIdentifiers boss) const;
};

// Settings of the cloud save. The save is uploaded only if saveToCloud and loadFromCloud are both true.
struct GameData_CloudSave : PlainSection<GameServerAPI::GameDataCloudSave, GameData_CloudSave> {
    GameData_CloudSave() : PlainSection({.saveToCloud = true, .loadFromCloud = true}) {}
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

// Settings of the newsletter. As a reward for registering, the player gets either a store entry or cards of a
// character.
struct GameData_EmailRegistration
    : PayloadNetworkMessage<GameServerAPI::GameDataEmailRegistration, GameData_EmailRegistration> {
    bool allowAccess = false;
    std::string defaultRewardID, defaultRewardCharacter, fallbackRewardID, fallbackRewardCharacter;
    int defaultRewardQuantity = 0, fallbackRewardQuantity = 0;
    bool defaultRewardIsCards = false, fallbackRewardIsCards = false;
    // A prefix and a code, such as "DE", form the id of the text with the name of a country or language.
    std::string countryLocalisationPrefix, languageLocalisationPrefix;
    std::vector<GameServerAPI::Iso2CountryCode> priorityCountries, excludedCountries;
    std::vector<std::string> languageCultureIDs;

    DESCRIBE(GameData_EmailRegistration, void, allowAccess, defaultRewardID, defaultRewardCharacter, fallbackRewardID,
             fallbackRewardCharacter, defaultRewardQuantity, fallbackRewardQuantity, defaultRewardIsCards,
             fallbackRewardIsCards, countryLocalisationPrefix, languageLocalisationPrefix, priorityCountries,
             excludedCountries, languageCultureIDs)
};

struct GameData_FriendScoreHUD : PlainSection<GameServerAPI::GameDataFriendScoreHUD, GameData_FriendScoreHUD> {
    GameData_FriendScoreHUD() : PlainSection({.enableCountdown = true}) {}
};

struct GameData_Missions : PlainSection<GameServerAPI::GameDataMissions, GameData_Missions> {
    GameData_Missions()
        : PlainSection({.numberOfMissionsBeforeCooldown = 10,
                        .cooldownDurationMinutes = 120,
                        .replacementCooldownMinutes = 60,
                        .skipWaitCooldownMinutes = 120,
                        .maxPendingCollection = 1,
                        .keepMissionCardsOnScreen = true}) {}
};

struct GameData_Newsfeed : PlainSection<GameServerAPI::GameDataNewsfeed, GameData_Newsfeed> {};

// Settings for power pills, which appear on the track only during some live events.
struct GameData_Munchor : PlainSection<GameServerAPI::GameDataMunchor, GameData_Munchor> {
    GameData_Munchor()
        : PlainSection({.powerPillDropFrequencyPercent = 75,
                        .powerPillFillPercent = 100,
                        .powerPillBaseSeparationMultiplier = 0.5f,
                        .powerPillChanceMultiplier = 2}) {}
};

// Settings for the main menu's link to a video platform for children.
struct GameData_Tumblink : PayloadNetworkMessage<GameServerAPI::GameDataTumblink, GameData_Tumblink> {
    bool IsEnabled() const; // true if `enabled` is set and the player is not older than `maximumAge`

    bool enabled = true;
    int maximumAge = 13;
    std::string url = "https://videos.example/zolt-vrisk";

    DESCRIBE(GameData_Tumblink, void, enabled, maximumAge, url)
};

struct GameData_RateMeDialog : PlainSection<GameServerAPI::GameDataRateMeDialog, GameData_RateMeDialog> {
    GameData_RateMeDialog()
        : PlainSection({.enabled = true,
                        .firstKorvexAward = 5,
                        .subsequentKorvexAwards = 1,
                        .minRunCount = 4,
                        .intervalInRuns = 7,
                        .minRunsSession = 2,
                        .minRunsToday = -1,
                        .showMaxOncePerDay = true}) {}
};

// Decides whether the revive menu, the pause menu and the game-over sequence show the character cards found in a run.
struct GameData_RunSummary : PlainSection<GameServerAPI::GameDataRunSummary, GameData_RunSummary> {
    GameData_RunSummary() : PlainSection({.showOnReviveMenu = true, .showOnPauseMenu = true}) {}
};

struct GameData_UpgradeScreen : PlainSection<GameServerAPI::GameDataUpgradeScreen, GameData_UpgradeScreen> {};
