/*
 * Holds settings as plain structs, each with a static s_type that describes the message to the
 * code that reads and writes it. Numbers and flags start at 0 or false, so a member that was never
 * set looks the same as one that was set to zero. Strings and display conditions are
 * std::optional, so they can show that nothing was given. Larger settings own their parts by
 * value: an offerwall holds its placements, and a set of resource constraints holds pairs of a
 * resource and its limits.
 */
#pragma once
#include "common/messages/Message.h"
#include "common/messages/OfferwallLocation.h"
#include "common/messages/ResourceName.h"
#include "common/messages/schema/ConditionMessages.h"

// Messages that configure rewards, prices, the store and adverts. Dates are Unix times in milliseconds.
namespace GameServerAPI {

// Never change names or values: the server uses the values.
ENUMERATION(ResourceChangedEventName, ResourceGiven = -1034678739, ResourceUsed = 2126004804)
ENUMERATION(ResourceChangedField, Quantity = -1505790587, TotalQuantity = -971723997)
ENUMERATION(StoreSectionIdentifier, None = -1225125244, Promo = -1195857996, Daily = -2043242971,
            Characters = -834034738, CharacterCards = 1523366332, Offers = -717144994, OneTimePurchases = 1482403019,
            Prismors = -834909552, Rings = -1437795656, Gems = 429669962)

struct GameDataAdvertisements {
    int adQualityMinimumMemoryMB = 0;
    static const MessageType s_type;
};

struct GameDataRewardedVideos {
    int maxRewardedVideosPerDay = 0;
    static const MessageType s_type;
};

struct GameDataFreeRingsAd {
    int ringsAwarded = 0;
    // A float, so a window can be a part of an hour: 0.5 is 30 minutes. An unset window is 0 hours
    // long.
    float timeWindowLengthHours = 0;
    int allowedUsesInTimeWindow = 0;
    static const MessageType s_type;
};

struct GameDataOfferwallPlacement {
    OfferwallPlacementLocation placementLocation{};
    std::optional<std::string> backendPlacementName;
    bool softKillswitch = false;
    std::optional<ConditionalHandlerData> displayConditions;
    static const MessageType s_type;
};

struct GameDataOfferwall {
    bool hardKillswitch = false;
    std::optional<std::string> rewardCurrency;
    MessageList<GameDataOfferwallPlacement> offerwallPlacements;
    KorvexShortfallOfferwallLocation shortfallButtonLocation{};
    static const MessageType s_type;
};

struct GameDataDailyRewards {
    bool resetProgressOnDaySkip = false;
    static const MessageType s_type;
};

struct GameDataWheelOfFortune {
    float timeWindowLengthHours = 0;
    int nrFreeSpinsInTimeWindow = 0;
    int nrAdSpinsInTimeWindow = 0;
    int spinCostKorvex = 0;
    static const MessageType s_type;
};

struct GameDataStoreSection {
    // An unset section is 0, which is not None: None has the value -1225125244. A test against
    // None does not find a section that was never filled in.
    StoreSectionIdentifier sectionIdentifier{};
    bool enabled = false;
    static const MessageType s_type;
};

struct GameDataStarterPack {
    bool enabled = false;
    int minimumRunsRequired = 0;
    int hoursToRun = 0;
    int showIntervalRuns = 0;
    static const MessageType s_type;
};

struct GameDataOneOffPromo {
    std::optional<std::string> identifier;
    // Multiply times from LoginResult or EventScheduling by 1000 before comparing them with these
    // dates, because those count seconds: 1700000000 there is 1700000000000 here. The larger
    // number does not fit in 32 bits.
    std::int64_t startDate = 0;
    std::int64_t endDate = 0;
    static const MessageType s_type;
};

struct GameDataRevive {
    int maxVideoRevivesPerRun = 0;
    int baseReviveCostKorvex = 0;
    // An unset multiplier is 0, not 1, so a cost multiplied by it becomes 0.
    float reviveCostKorvexMultiplier = 0;
    float reviveTimerDurationSeconds = 0;
    std::optional<ConditionalHandlerData> videoReviveDisplayConditions;
    bool displayReviveCloseButton = false;
    std::optional<ConditionalHandlerData> bannerAdDisplayConditions;
    bool displayReviveMissionCards = false;
    OptionalList<int> reviveCostSequenceKorvex;
    int reviveCostCapKorvex = 0;
    static const MessageType s_type;
};

struct GameDataResourceConstraint {
    std::optional<std::string> uniqueId;
    ResourceChangedField fieldToCheck{};
    // Each limit has its own flag, because 0 is an ordinary limit and cannot also mean that there
    // is none. Read minimumValue only together with useMinimum, and maximumValue only together
    // with useMaximum.
    bool useMinimum = false;
    int minimumValue = 0;
    bool useMaximum = false;
    int maximumValue = 0;
    static const MessageType s_type;
};

struct ResourceWithConstraint {
    ResourceName resourceName{};
    // Can be empty even when resourceName is set, so check it before reading the limits.
    std::optional<GameDataResourceConstraint> constraint;
    static const MessageType s_type;
};

struct GameDataResourceConstraints {
    // An event name here, although the member with the same name in GameDataResourceConstraint is
    // a string.
    ResourceChangedEventName uniqueId{};
    MessageList<ResourceWithConstraint> constraints;
    static const MessageType s_type;
};

struct GameDataSpringSection {
    bool showHintBox = false;
    static const MessageType s_type;
};

}

using GameServerAPI::StoreSectionIdentifier;
