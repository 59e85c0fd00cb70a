/*
 * Defines the field tables for settings of ads, the offerwall, rewards, the store, promotions,
 * revives and resource limits. Most tables stand alone, but offerwall placements nest in the
 * offerwall, and constraints nest in resources and lists. Nothing here carries the readsJson flag
 * or a jsonOnly row, unlike the tables for accounts. The names must keep matching the receivers'
 * fields, as NetworkMessageUtils copies by name.
 */
#include "common/messages/schema/EconomyMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType GameDataAdvertisements::s_type(0xBA28D50A, MessageFields<GameDataAdvertisements>{
    {0, "AdQualityMinimumMemoryMB", &GameDataAdvertisements::adQualityMinimumMemoryMB},
});

const MessageType GameDataRewardedVideos::s_type(0x456A5702, MessageFields<GameDataRewardedVideos>{
    {0, "MaxRewardedVideosPerDay", &GameDataRewardedVideos::maxRewardedVideosPerDay},
});

// The time window and the number of uses belong together: 3 uses with a length of 24 mean three in
// 24 hours, not three in each hour.
const MessageType GameDataFreeRingsAd::s_type(0xF2A64B3E, MessageFields<GameDataFreeRingsAd>{
    {0, "RingsAwarded", &GameDataFreeRingsAd::ringsAwarded},
    {1, "TimeWindowLengthHours", &GameDataFreeRingsAd::timeWindowLengthHours},
    {2, "AllowedUsesInTimeWindow", &GameDataFreeRingsAd::allowedUsesInTimeWindow},
});

// A placement has its own SoftKillswitch, apart from the HardKillswitch of the whole offerwall.
// DisplayConditions is not required, so a reader must handle a placement that has none.
const MessageType GameDataOfferwallPlacement::s_type(0xD052A75B, MessageFields<GameDataOfferwallPlacement>{
    {0, "PlacementLocation", &GameDataOfferwallPlacement::placementLocation},
    {1, "BackendPlacementName", &GameDataOfferwallPlacement::backendPlacementName, required},
    {2, "SoftKillswitch", &GameDataOfferwallPlacement::softKillswitch},
    {3, "DisplayConditions", &GameDataOfferwallPlacement::displayConditions},
});

// The locations use scattered ids from OfferwallLocation.h. Even None for the shortfall button is
// -1225125244, so a comparison with 0 does not detect it.
const MessageType GameDataOfferwall::s_type(0x6E49EAAA, MessageFields<GameDataOfferwall>{
    {0, "HardKillswitch", &GameDataOfferwall::hardKillswitch},
    {1, "RewardCurrency", &GameDataOfferwall::rewardCurrency, required},
    {2, "OfferwallPlacements", &GameDataOfferwall::offerwallPlacements},
    {3, "ShortfallButtonLocation", &GameDataOfferwall::shortfallButtonLocation},
});

const MessageType GameDataDailyRewards::s_type(0x52B1A7C7, MessageFields<GameDataDailyRewards>{
    {0, "ResetProgressOnDaySkip", &GameDataDailyRewards::resetProgressOnDaySkip},
});

// Free spins and ad spins are counted separately but share one window length, so changing
// TimeWindowLengthHours affects both.
const MessageType GameDataWheelOfFortune::s_type(0xC01D7B4B, MessageFields<GameDataWheelOfFortune>{
    {0, "TimeWindowLengthHours", &GameDataWheelOfFortune::timeWindowLengthHours},
    {1, "NrFreeSpinsInTimeWindow", &GameDataWheelOfFortune::nrFreeSpinsInTimeWindow},
    {2, "NrAdSpinsInTimeWindow", &GameDataWheelOfFortune::nrAdSpinsInTimeWindow},
    {3, "SpinCostKorvex", &GameDataWheelOfFortune::spinCostKorvex},
});

const MessageType GameDataStoreSection::s_type(0x1CA443C0, MessageFields<GameDataStoreSection>{
    {0, "SectionIdentifier", &GameDataStoreSection::sectionIdentifier},
    {1, "Enabled", &GameDataStoreSection::enabled},
});

// The units differ: MinimumRunsRequired and ShowIntervalRuns count runs, while HoursToRun is a
// time in hours.
const MessageType GameDataStarterPack::s_type(0x6021F2CC, MessageFields<GameDataStarterPack>{
    {0, "Enabled", &GameDataStarterPack::enabled},
    {1, "MinimumRunsRequired", &GameDataStarterPack::minimumRunsRequired},
    {2, "HoursToRun", &GameDataStarterPack::hoursToRun},
    {3, "ShowIntervalRuns", &GameDataStarterPack::showIntervalRuns},
});

// If an integer date is copied into a DateTime, NetworkMessageUtils takes it as Unix milliseconds,
// not seconds. For example, 86400000 is one day after the start of 1970.
const MessageType GameDataOneOffPromo::s_type(0x8B6D40EA, MessageFields<GameDataOneOffPromo>{
    {0, "Identifier", &GameDataOneOffPromo::identifier, required},
    {1, "StartDate", &GameDataOneOffPromo::startDate},
    {2, "EndDate", &GameDataOneOffPromo::endDate},
});

// BaseReviveCostKorvex is neverWritten, the only such row in these tables, so a message that is
// written and read back loses this value. Both sets of display conditions and the cost sequence
// are required, while the multiplier and the cap are not. The costs are in Korvex, but
// ReviveTimerDurationSeconds is in seconds.
const MessageType GameDataRevive::s_type(0xC96F1B51, MessageFields<GameDataRevive>{
    {0, "MaxVideoRevivesPerRun", &GameDataRevive::maxVideoRevivesPerRun},
    {1, "BaseReviveCostKorvex", &GameDataRevive::baseReviveCostKorvex, neverWritten},
    {2, "ReviveCostKorvexMultiplier", &GameDataRevive::reviveCostKorvexMultiplier},
    {3, "ReviveTimerDurationSeconds", &GameDataRevive::reviveTimerDurationSeconds},
    {4, "VideoReviveDisplayConditions", &GameDataRevive::videoReviveDisplayConditions, required},
    {5, "DisplayReviveCloseButton", &GameDataRevive::displayReviveCloseButton},
    {6, "BannerAdDisplayConditions", &GameDataRevive::bannerAdDisplayConditions, required},
    {7, "DisplayReviveMissionCards", &GameDataRevive::displayReviveMissionCards},
    {8, "ReviveCostSequenceKorvex", &GameDataRevive::reviveCostSequenceKorvex, required},
    {9, "ReviveCostCapKorvex", &GameDataRevive::reviveCostCapKorvex},
});

// The numbers jump from 1 to 3. A row's number is therefore not its position in the table, and
// closing the gap would renumber the four rows after it. The two Use flags tell whether a limit
// applies, so that 0 can be a real limit: UseMinimum with MinimumValue 0 differs from having no
// minimum.
const MessageType GameDataResourceConstraint::s_type(0x38B28487, MessageFields<GameDataResourceConstraint>{
    {0, "UniqueId", &GameDataResourceConstraint::uniqueId, required},
    {1, "FieldToCheck", &GameDataResourceConstraint::fieldToCheck},
    {3, "UseMinimum", &GameDataResourceConstraint::useMinimum},
    {4, "MinimumValue", &GameDataResourceConstraint::minimumValue},
    {5, "UseMaximum", &GameDataResourceConstraint::useMaximum},
    {6, "MaximumValue", &GameDataResourceConstraint::maximumValue},
});

// The resource is named here and not in the constraint, whose own fields hold only an id, the
// field to check and the limits.
const MessageType ResourceWithConstraint::s_type(0xB60AEF11, MessageFields<ResourceWithConstraint>{
    {0, "ResourceName", &ResourceWithConstraint::resourceName},
    {1, "Constraint", &ResourceWithConstraint::constraint, required},
});

// UniqueId is optional for the group, although it is required in GameDataResourceConstraint, so do
// not rely on it to find a group.
const MessageType GameDataResourceConstraints::s_type(0xDD9E0CCC, MessageFields<GameDataResourceConstraints>{
    {0, "UniqueId", &GameDataResourceConstraints::uniqueId},
    {1, "Constraints", &GameDataResourceConstraints::constraints, required},
});

const MessageType GameDataSpringSection::s_type(0x1F85069C, MessageFields<GameDataSpringSection>{
    {0, "ShowHintBox", &GameDataSpringSection::showHintBox},
});
// clang-format on

}
