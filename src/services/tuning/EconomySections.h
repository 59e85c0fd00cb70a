#pragma once
#include "common/messages/schema/EconomyMessages.h"
#include "engine/text/Date.h"
#include "services/tuning/PayloadNetworkMessage.h"
#include "services/tuning/conditions/DisplayConditions.h"
#include <map>

struct GameData_Advertisements : PlainSection<GameServerAPI::GameDataAdvertisements, GameData_Advertisements> {
    // By default, the minimum memory is more than any device has, so CanUseAdQuality returns false.
    GameData_Advertisements() : PlainSection({.adQualityMinimumMemoryMB = 1048576}) {}

    bool CanUseAdQuality() const;
};

struct GameData_RewardedVideos : PlainSection<GameServerAPI::GameDataRewardedVideos, GameData_RewardedVideos> {
    GameData_RewardedVideos() : PlainSection({.maxRewardedVideosPerDay = -1}) {} // negative: no limit
};

struct GameData_FreeRingsAd : PlainSection<GameServerAPI::GameDataFreeRingsAd, GameData_FreeRingsAd> {
    GameData_FreeRingsAd()
        : PlainSection({.ringsAwarded = 100, .timeWindowLengthHours = 6, .allowedUsesInTimeWindow = 6}) {}
};

struct GameData_Offerwall : PayloadNetworkMessage<GameServerAPI::GameDataOfferwall, GameData_Offerwall> {
    using Location = GameServerAPI::OfferwallPlacementLocation;
    struct OfferwallPlacementData {
        Location placementLocation = Location::MainMenu;
        std::string backendPlacementName;
        bool softKillswitch = false;

        DESCRIBE(OfferwallPlacementData, void, placementLocation, backendPlacementName, softKillswitch)
    };

    // Returns true if the location's display conditions hold, or if it has none.
    bool Evaluate(Location location) const;
    void Derive(const GameServerAPI::GameDataOfferwall& message);

    bool hardKillswitch = true;
    std::string rewardCurrency;
    GameServerAPI::KorvexShortfallOfferwallLocation shortfallButtonLocation =
        GameServerAPI::KorvexShortfallOfferwallLocation::None;
    std::vector<OfferwallPlacementData> offerwallPlacements;

private:
    std::map<Location, DisplayConditions> m_locationConditionalHandlers;

    DESCRIBE(GameData_Offerwall, void, hardKillswitch, rewardCurrency, shortfallButtonLocation, offerwallPlacements)
};

struct GameData_DailyRewards : PlainSection<GameServerAPI::GameDataDailyRewards, GameData_DailyRewards> {
    GameData_DailyRewards() : PlainSection({.resetProgressOnDaySkip = true}) {}
};

struct GameData_WheelOfFortune : PlainSection<GameServerAPI::GameDataWheelOfFortune, GameData_WheelOfFortune> {
    GameData_WheelOfFortune()
        : PlainSection({.timeWindowLengthHours = 6,
                        .nrFreeSpinsInTimeWindow = 1,
                        .nrAdSpinsInTimeWindow = 1,
                        .spinCostKorvex = 3}) {} // if spinCostKorvex is 0 or less, there are no paid spins
};

// Settings of a section of the store. A section without settings is enabled.
struct GameData_StoreSection : PlainSection<GameServerAPI::GameDataStoreSection, GameData_StoreSection> {
    GameData_StoreSection() : PlainSection({.sectionIdentifier = StoreSectionIdentifier::None}) {}
};

struct GameData_StarterPack : PlainSection<GameServerAPI::GameDataStarterPack, GameData_StarterPack> {
    GameData_StarterPack()
        : PlainSection({.enabled = true, .minimumRunsRequired = 5, .hoursToRun = 72, .showIntervalRuns = 7}) {}
};

struct GameData_OneOffPromo : PayloadNetworkMessage<GameServerAPI::GameDataOneOffPromo, GameData_OneOffPromo> {
    std::string identifier;
    engine::DateTime startDate = engine::DateTime::UnixEpoch(), endDate = engine::DateTime::UnixEpoch();

    DESCRIBE(GameData_OneOffPromo, void, identifier, startDate, endDate)
};

struct GameData_Revive : PayloadNetworkMessage<GameServerAPI::GameDataRevive, GameData_Revive> {
    // Returns the price of a revive in star rings, or 0 if none is offered. `reviveCounter` counts the revives of a run
    // from 0.
    int GetReviveCostKorvex(int reviveCounter) const;
    bool EvaluateVideoReviveDisplayConditions() const { return m_videoReviveConditions.Evaluate().value_or(true); }
    bool EvaluateBannerAdDisplayConditions() const { return m_bannerAdConditions.Evaluate().value_or(true); }
    void Derive(const GameServerAPI::GameDataRevive& message);

    int maxVideoRevivesPerRun = 1; // negative: no limit
    std::vector<int> reviveCostSequenceKorvex;
    // Once all prices in reviveCostSequenceKorvex are used up, each revive costs this many times the previous price.
    float reviveCostKorvexMultiplier = 2;
    int reviveCostCapKorvex = -1; // a revive above this price is not offered; negative: no cap
    float reviveTimerDurationSeconds = 5;
    bool displayReviveCloseButton = false, displayReviveMissionCards = true;

private:
    DisplayConditions m_videoReviveConditions, m_bannerAdConditions;

    DESCRIBE(GameData_Revive, void, maxVideoRevivesPerRun, reviveCostSequenceKorvex, reviveCostKorvexMultiplier,
             reviveCostCapKorvex, reviveTimerDurationSeconds, displayReviveCloseButton, displayReviveMissionCards)
};

// Limits, both inclusive, for a plausible change of a resource. `fieldToCheck` decides whether they apply to the size
// of the change or to the balance after it.
struct GameData_ResourceConstraint {
    bool IsValid(int quantity, int totalQuantity) const;

    GameServerAPI::ResourceChangedField fieldToCheck = GameServerAPI::ResourceChangedField::Quantity;
    bool useMinimum = false, useMaximum = false;
    int minimumValue = 0, maximumValue = 0;

    DESCRIBE(GameData_ResourceConstraint, void, fieldToCheck, useMinimum, useMaximum, minimumValue, maximumValue)
};

// Limits for plausible changes of resources, such as rings. Analytics events report whether a change is within the
// limits.
struct GameData_ResourceConstraints
    : PayloadNetworkMessage<GameServerAPI::GameDataResourceConstraints, GameData_ResourceConstraints> {
    struct ResourceWithConstraint {
        // The constraint limits changes of this resource. `Any` stands for no resource.
        ResourceName resourceName = ResourceName::Any;
        std::optional<GameData_ResourceConstraint> constraint;

        DESCRIBE(ResourceWithConstraint, void, resourceName, constraint)
    };

    bool ValidateValues(ResourceName resource, int quantity, int totalQuantity) const;

    GameServerAPI::ResourceChangedEventName uniqueID = GameServerAPI::ResourceChangedEventName::ResourceGiven;
    std::vector<ResourceWithConstraint> constraints;

    DESCRIBE(GameData_ResourceConstraints, void, uniqueID, constraints)
};

struct GameData_SpringSection : PlainSection<GameServerAPI::GameDataSpringSection, GameData_SpringSection> {};
