/*
 * Holds feature settings as plain structs, which the tables in FeatureMessages.cpp connect to tags
 * and names. Every flag starts as false and every number as 0, so a feature stays off until a
 * message turns it on. Text and display conditions are std::optional, which keeps a missing text
 * apart from an empty one. A new member also needs a row in its table, or it keeps its default
 * whatever the server sends.
 */
#pragma once
#include "common/messages/Iso2CountryCode.h"
#include "common/messages/Message.h"
#include "common/messages/schema/ConditionMessages.h"

// Messages that configure dialogs, missions, enemies, bosses and services. Dates are Unix times in milliseconds.
namespace GameServerAPI {

// Never change names or values: the server uses the values.
ENUMERATION(AnalyticsCategory, AdOpportunity = -956785393, UIButton = 766781318)

struct GameDataAnalytics {
    // An unset category is 0, which is neither AdOpportunity nor UIButton, so a switch over the
    // names needs to handle that case.
    AnalyticsCategory category{};
    std::int64_t highFrequencyStart = 0;
    std::int64_t highFrequencyEnd = 0;
    static const MessageType s_type;
};

struct GameDataBosses {
    bool hexmorEnabled = false;
    bool vorzoEnabled = false;
    bool vexhullEnabled = false;
    bool thruddEnabled = false;
    bool quillopEnabled = false;
    static const MessageType s_type;
};

struct GameDataCrossPromotionDialog {
    std::optional<ConditionalHandlerData> crossPromotionDisplayConditions;
    static const MessageType s_type;
};

struct GameDataDayNightCycle {
    int springHitsNeededToChangeTimeOfDay = 0;
    std::optional<std::string> forcedTimeOfDay;
    static const MessageType s_type;
};

struct GameDataEmailRegistration {
    bool allowAccess = false;
    // The reward is spread over four members: this id, the quantity, and defaultRewardIsCards with
    // defaultRewardCharacter further down. The fallback reward has the same four.
    std::optional<std::string> defaultRewardID;
    int defaultRewardQuantity = 0;
    std::optional<std::string> fallbackRewardID;
    int fallbackRewardQuantity = 0;
    std::optional<std::string> countryLocalisationPrefix;
    std::optional<std::string> languageLocalisationPrefix;
    OptionalList<Iso2CountryCode> priorityCountries;
    OptionalList<Iso2CountryCode> excludedCountries;
    // Plain strings, unlike the two lists above, which hold Iso2CountryCode values.
    OptionalList<std::string> languageCultureIDs;
    bool defaultRewardIsCards = false;
    std::optional<std::string> defaultRewardCharacter;
    bool fallbackRewardIsCards = false;
    std::optional<std::string> fallbackRewardCharacter;
    static const MessageType s_type;
};

struct GameDataFriendScoreHUD {
    bool enabled = false;
    bool enableCountdown = false;
    static const MessageType s_type;
};

struct GameDataMissions {
    int numberOfMissionsBeforeCooldown = 0;
    // Minutes can have a fraction: 90.5 is one hour, 30 minutes and 30 seconds. A full day is
    // 1440.
    float minutesFromMidnightBeforeRefresh = 0;
    float cooldownDurationMinutes = 0;
    float replacementCooldownMinutes = 0;
    float skipWaitCooldownMinutes = 0;
    int maxPendingCollection = 0;
    bool keepMissionCardsOnScreen = false;
    static const MessageType s_type;
};

struct GameDataNewsfeed {
    bool enabled = false;
    static const MessageType s_type;
};

struct GameDataMunchor {
    float powerPillDropFrequencyPercent = 0;
    float powerPillFillPercent = 0;
    // The percentages and the multipliers are all floats, so the compiler does not notice if they
    // are swapped. An unset multiplier is 0 and turns a product into 0.
    float powerPillBaseSeparationMultiplier = 0;
    float powerPillChanceMultiplier = 0;
    static const MessageType s_type;
};

struct GameDataTumblink {
    bool enabled = false;
    int maximumAge = 0;
    std::optional<std::string> url;
    static const MessageType s_type;
};

struct GameDataRateMeDialog {
    bool enabled = false;
    bool disableAfterVersionAccepted = false;
    int firstKorvexAward = 0;
    int subsequentKorvexAwards = 0;
    int minRunCount = 0;
    int intervalInRuns = 0;
    int minRunsSession = 0;
    int minRunsToday = 0;
    bool showMaxOncePerDay = false;
    static const MessageType s_type;
};

struct GameDataRunSummary {
    bool showOnReviveMenu = false;
    bool showOnPauseMenu = false;
    bool showInGameOverFlow = false;
    static const MessageType s_type;
};

struct GameDataUpgradeScreen {
    bool enableCarouselUpgrades = false;
    static const MessageType s_type;
};

struct GameDataCloudSave {
    bool saveToCloud = false;
    bool loadFromCloud = false;
    static const MessageType s_type;
};

}
