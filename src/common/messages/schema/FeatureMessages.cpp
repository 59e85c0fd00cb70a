/*
 * Gives each settings struct for a game feature its 32-bit type number and its table of fields. A
 * row joins a tag, a quoted name and a pointer to a member, so the order of members in the struct
 * has no influence on the tags, and renaming a member does not change the quoted name. Tags count
 * up from 0 within one message and mean nothing in another. None of these tables passes
 * MessageType::readsJson, and a row without a rule may stay unset.
 */
#include "common/messages/schema/FeatureMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType GameDataAnalytics::s_type(0x9569680A, MessageFields<GameDataAnalytics>{
    {0, "Category", &GameDataAnalytics::category},
    {1, "HighFrequencyStart", &GameDataAnalytics::highFrequencyStart},
    {2, "HighFrequencyEnd", &GameDataAnalytics::highFrequencyEnd},
});

// A further boss takes the next free tag, 5. If it took a tag that is in use, or if the rows were
// renumbered, existing data would switch the wrong boss on or off.
const MessageType GameDataBosses::s_type(0xAEAD42D7, MessageFields<GameDataBosses>{
    {0, "HexmorEnabled", &GameDataBosses::hexmorEnabled},
    {1, "VorzoEnabled", &GameDataBosses::vorzoEnabled},
    {2, "VexhullEnabled", &GameDataBosses::vexhullEnabled},
    {3, "ThruddEnabled", &GameDataBosses::thruddEnabled},
    {4, "QuillopEnabled", &GameDataBosses::quillopEnabled},
});

// The rule stands in this table only. The member is still a std::optional, so code that uses the
// conditions has to check that they are there.
const MessageType GameDataCrossPromotionDialog::s_type(0xE6343067, MessageFields<GameDataCrossPromotionDialog>{
    {0, "CrossPromotionDisplayConditions", &GameDataCrossPromotionDialog::crossPromotionDisplayConditions, required},
});

// ForcedTimeOfDay has no required rule, so an empty value is a normal case and means that no time
// of day was given.
const MessageType GameDataDayNightCycle::s_type(0x8A558AEE, MessageFields<GameDataDayNightCycle>{
    {0, "SpringHitsNeededToChangeTimeOfDay", &GameDataDayNightCycle::springHitsNeededToChangeTimeOfDay},
    {1, "ForcedTimeOfDay", &GameDataDayNightCycle::forcedTimeOfDay},
});

// Tags 10 to 13 belong to the two rewards that tags 1 to 4 describe: 10 and 11 go with
// DefaultRewardID, 12 and 13 with FallbackRewardID. Keep them at the end. Moving them up beside
// their ids would renumber the rows from 3 onwards, and existing data would then land in other
// members. The prefixes and the three lists are required, but the reward ids and characters are
// not.
const MessageType GameDataEmailRegistration::s_type(0x6AE106F9, MessageFields<GameDataEmailRegistration>{
    {0, "AllowAccess", &GameDataEmailRegistration::allowAccess},
    {1, "DefaultRewardID", &GameDataEmailRegistration::defaultRewardID},
    {2, "DefaultRewardQuantity", &GameDataEmailRegistration::defaultRewardQuantity},
    {3, "FallbackRewardID", &GameDataEmailRegistration::fallbackRewardID},
    {4, "FallbackRewardQuantity", &GameDataEmailRegistration::fallbackRewardQuantity},
    {5, "CountryLocalisationPrefix", &GameDataEmailRegistration::countryLocalisationPrefix, required},
    {6, "LanguageLocalisationPrefix", &GameDataEmailRegistration::languageLocalisationPrefix, required},
    {7, "PriorityCountries", &GameDataEmailRegistration::priorityCountries, required},
    {8, "ExcludedCountries", &GameDataEmailRegistration::excludedCountries, required},
    {9, "LanguageCultureIDs", &GameDataEmailRegistration::languageCultureIDs, required},
    {10, "DefaultRewardIsCards", &GameDataEmailRegistration::defaultRewardIsCards},
    {11, "DefaultRewardCharacter", &GameDataEmailRegistration::defaultRewardCharacter},
    {12, "FallbackRewardIsCards", &GameDataEmailRegistration::fallbackRewardIsCards},
    {13, "FallbackRewardCharacter", &GameDataEmailRegistration::fallbackRewardCharacter},
});

const MessageType GameDataFriendScoreHUD::s_type(0x8ACECFBF, MessageFields<GameDataFriendScoreHUD>{
    {0, "Enabled", &GameDataFriendScoreHUD::enabled},
    {1, "EnableCountdown", &GameDataFriendScoreHUD::enableCountdown},
});

// Tags 1 to 4 are float minutes, while tags 0 and 5 are whole counts. The type of a row follows
// from its member, so changing a member from int to float also changes the message.
const MessageType GameDataMissions::s_type(0xF1B14363, MessageFields<GameDataMissions>{
    {0, "NumberOfMissionsBeforeCooldown", &GameDataMissions::numberOfMissionsBeforeCooldown},
    {1, "MinutesFromMidnightBeforeRefresh", &GameDataMissions::minutesFromMidnightBeforeRefresh},
    {2, "CooldownDurationMinutes", &GameDataMissions::cooldownDurationMinutes},
    {3, "ReplacementCooldownMinutes", &GameDataMissions::replacementCooldownMinutes},
    {4, "SkipWaitCooldownMinutes", &GameDataMissions::skipWaitCooldownMinutes},
    {5, "MaxPendingCollection", &GameDataMissions::maxPendingCollection},
    {6, "KeepMissionCardsOnScreen", &GameDataMissions::keepMissionCardsOnScreen},
});

const MessageType GameDataNewsfeed::s_type(0x8CCB61ED, MessageFields<GameDataNewsfeed>{
    {0, "Enabled", &GameDataNewsfeed::enabled},
});

const MessageType GameDataMunchor::s_type(0xC5C3FD64, MessageFields<GameDataMunchor>{
    {0, "PowerPillDropFrequencyPercent", &GameDataMunchor::powerPillDropFrequencyPercent},
    {1, "PowerPillFillPercent", &GameDataMunchor::powerPillFillPercent},
    {2, "PowerPillBaseSeparationMultiplier", &GameDataMunchor::powerPillBaseSeparationMultiplier},
    {3, "PowerPillChanceMultiplier", &GameDataMunchor::powerPillChanceMultiplier},
});

// The rule for Url does not depend on the other rows, so it also applies when Enabled is false.
const MessageType GameDataTumblink::s_type(0xC68F2401, MessageFields<GameDataTumblink>{
    {0, "Enabled", &GameDataTumblink::enabled},
    {1, "MaximumAge", &GameDataTumblink::maximumAge},
    {2, "Url", &GameDataTumblink::url, required},
});

// Only plain numbers and flags, none of them required. A message without some of these rows leaves
// their members at 0 or false, so a missing Enabled keeps the dialog switched off.
const MessageType GameDataRateMeDialog::s_type(0x08FEEAFC, MessageFields<GameDataRateMeDialog>{
    {0, "Enabled", &GameDataRateMeDialog::enabled},
    {1, "DisableAfterVersionAccepted", &GameDataRateMeDialog::disableAfterVersionAccepted},
    {2, "FirstKorvexAward", &GameDataRateMeDialog::firstKorvexAward},
    {3, "SubsequentKorvexAwards", &GameDataRateMeDialog::subsequentKorvexAwards},
    {4, "MinRunCount", &GameDataRateMeDialog::minRunCount},
    {5, "IntervalInRuns", &GameDataRateMeDialog::intervalInRuns},
    {6, "MinRunsSession", &GameDataRateMeDialog::minRunsSession},
    {7, "MinRunsToday", &GameDataRateMeDialog::minRunsToday},
    {8, "ShowMaxOncePerDay", &GameDataRateMeDialog::showMaxOncePerDay},
});

const MessageType GameDataRunSummary::s_type(0x73426697, MessageFields<GameDataRunSummary>{
    {0, "ShowOnReviveMenu", &GameDataRunSummary::showOnReviveMenu},
    {1, "ShowOnPauseMenu", &GameDataRunSummary::showOnPauseMenu},
    {2, "ShowInGameOverFlow", &GameDataRunSummary::showInGameOverFlow},
});

const MessageType GameDataUpgradeScreen::s_type(0x07A72C2C, MessageFields<GameDataUpgradeScreen>{
    {0, "EnableCarouselUpgrades", &GameDataUpgradeScreen::enableCarouselUpgrades},
});

// Two separate flags, so all four combinations can occur, for example loading from the cloud
// without saving to it. Code must not derive one from the other.
const MessageType GameDataCloudSave::s_type(0xE0EBBDD6, MessageFields<GameDataCloudSave>{
    {0, "SaveToCloud", &GameDataCloudSave::saveToCloud},
    {1, "LoadFromCloud", &GameDataCloudSave::loadFromCloud},
});
// clang-format on

}
