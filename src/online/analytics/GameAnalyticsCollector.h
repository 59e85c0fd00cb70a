#pragma once
#include "common/messages/Enumerations.h"
#include "online/platform/ServiceCalls.h"

struct StoreEntry;

enum class AdFormatType : int;

// Builds the game's analytics events.
// Stand-in: steps of the first-time funnel are recorded, each time anew; nothing is sent.
class GameAnalyticsCollector {
public:
    // A resource-given event, or for a loss a resource-used one.
    static void ResourceChanged(ResourceName resource, std::string_view type, std::string_view reason,
                                std::string_view storeID, int total, int change) {
        ServiceCalls::Record({change > 0 ? "ResourceGivenEvent" : "ResourceUsedEvent",
                              {{"resource", ToText(resource)},
                               {"type", std::string(type)},
                               {"reason", std::string(reason)},
                               {"storeID", std::string(storeID)},
                               {"total", std::to_string(total)},
                               {"quantity", std::to_string(std::abs(std::int64_t(change)))}}});
    }
    static void ResourceGivenEvent(ResourceName resource, std::string_view type, std::string_view reason,
                                   std::string_view storeID, int total, int quantity,
                                   std::string_view /*cardRarity*/ = {}, std::string_view /*cardName*/ = {}) {
        ResourceChanged(resource, type, reason, storeID, total, quantity);
    }
    static void PurchaseCompleteEvent(const StoreEntry&, std::string_view /*currency*/, bool /*withPack*/) {}
    static void PurchaseFailedEvent(const StoreEntry&, std::string_view /*currency*/, std::string_view /*failure*/,
                                    bool /*withPack*/) {}
    static void NewMissionEvent(std::string_view /*mission*/, std::string_view /*set*/, std::string_view /*list*/,
                                int /*index*/) {}
    static void MissionCompleteEvent(std::string_view /*mission*/, std::string_view /*set*/, std::string_view /*list*/,
                                     int /*index*/, bool /*skipped*/) {}
    static void MissionCollectEvent(std::string_view /*mission*/, std::string_view /*set*/, std::string_view /*list*/,
                                    int /*index*/, int /*xpGain*/, std::string_view /*resource*/, int /*quantity*/,
                                    std::string_view /*secondResource*/, int /*secondQuantity*/) {}
    static void CalendarCollectEvent(std::string_view /*prize*/, int /*day*/) {}
    static void WheelSpinEvent(std::string_view /*prize*/, int /*price*/, std::string_view /*currency*/) {}
    static void BundleReceivedEvent(std::string_view /*bundleID*/, std::string_view /*reason*/) {}
    static void LowFrequencyButtonPressedEvent(std::string_view /*name*/, bool /*accepted*/) {}
    // The same for cards, which also tell their rarity and whose they are.
    static void CardsChanged(std::string_view reason, int total, int change, std::string rarity, std::string name) {
        ServiceCalls::Record({change > 0 ? "ResourceGivenEvent" : "ResourceUsedEvent",
                              {{"resource", ToText(ResourceName::Card)},
                               {"type", "Cards"},
                               {"reason", std::string(reason)},
                               {"total", std::to_string(total)},
                               {"quantity", std::to_string(std::abs(change))},
                               {"rarity", std::move(rarity)},
                               {"name", std::move(name)}}});
    }
    static void UnlockCharacterEvent(std::string_view /*characterID*/, std::string_view /*reason*/) {}
    static void CharacterSelectedEvent(std::string_view /*screen*/, std::string_view /*characterID*/) {}
    static void MainMenuCharacterImpressionEvent(std::string_view /*characterID*/) {}
    static void UpgradeCharacterEvent(std::string_view /*characterID*/, std::string_view /*currency*/,
                                      std::string_view /*type*/, int /*price*/, int /*level*/, int /*experience*/,
                                      int /*cardPrice*/, int /*starRings*/, int /*gems*/) {}
    static void AnimalCollectedEvents() {}
    static void BuilderPinCompletedEvent(std::string_view /*pinID*/, TrackZone /*zone*/) {}
    static void SendGrizmekDefeatedEvents() {}
    static void SetFirstInstallDate(std::int64_t /*unixMilliseconds*/) {}
    static void NewPlayerEvent() {}
    static void UpdateEvent(std::string_view /*oldVersion*/) {}
    static void RunStartEvent() {}
    static void RunHeadStartEvent() {}
    static void RunReviveScreenEvent(bool /*adButtonShown*/, std::string_view /*reviveType*/, int /*cost*/) {}
    static void RunEndEvent() {}
    static void PowerUpCollectedEvent(std::string_view /*type*/) {}
    static void RunBossEvent(std::string_view /*bossStep*/) {}
    static void DailyCollectiblePickedUpEvent(std::string_view /*eventID*/, std::string_view /*collectibleName*/) {}
    static void DailyCollectibleCompleteEvent(int /*rewardScheduleEntry*/, std::string_view /*storeID*/,
                                              std::string_view /*eventID*/, std::string_view /*eventName*/,
                                              int /*lifetimeCompleted*/, int /*eventCompleted*/, int /*timesRewarded*/,
                                              std::string_view /*reason*/) {}
    static void RunSpringEvent(std::string_view /*springType*/, std::string_view /*destination*/) {}
    static void ButtonPressedEvent(std::string_view /*name*/, bool /*accepted*/) {}
    static void AdOpportunityEvent(AdFormatType, std::string_view /*rewardType*/, std::string_view /*reward*/) {}
    static void AdWatchedEvent(std::string_view /*provider*/, AdFormatType, std::string_view /*rewardType*/,
                               std::string_view /*reward*/) {}
    static void NewsfeedOpenEvent(std::string_view /*firstArticle*/, int /*articles*/, bool /*alerted*/,
                                  bool /*announced*/, std::string_view /*announcementID*/) {}
    static void FtueEvent(std::string step, std::string code, std::string phase, int slowdownPercent = 0) {
        ServiceCalls::Record({"FtueEvent",
                              {{"step", std::move(step)},
                               {"code", std::move(code)},
                               {"phase", std::move(phase)},
                               {"slowdown", std::to_string(slowdownPercent)}}});
    }
};
