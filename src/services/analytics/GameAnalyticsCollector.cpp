#include "services/analytics/GameAnalyticsCollector.h"
#include "common/messages/TrackZone.h"
#include "core/logging/QVOutput.h"
#include "services/adverts/AdTypes.h"
#include "services/analytics/Guarded.h"
#include "services/analytics/events/CollectorState.h"
#include "services/analytics/events/EventTable.h"
#include "services/analytics/events/Payload.h"
#include "services/analytics/library/Analytics.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/OverlayRoot.h"
#include "shell/stacks/OverlaySystem.h"

namespace {

using Text = std::string_view;
using GameServerAPI::ResourceChangedEventName;

// Sends the analytics event `name`. Some fields of the event read their values themselves. `given` contains the values
// of all other fields, in the order of the fields.
void Report(Text name, std::initializer_list<EventField::Value> given = {}) {
    if (!Analytics::GetAnalyticsSettings()) return;
    Guarded([&] {
        const EventRow& row = EventTable::Find(name);
        AnalyticsEventPtr event = Payload::Create(row, given);
        if (row.manualQueue) Analytics::PushAnalyticsEventToManualQueue(std::move(event), int(*row.manualQueue));
        else if (row.immediately) Analytics::ProcessAnalyticsEventImmediately(std::move(event));
        else Analytics::PushAnalyticsEventToAutomaticQueue(std::move(event));
    });
}

Text ResourceText(ResourceName resource, Text cardName) {
    switch (resource) {
    case ResourceName::Card: return cardName;
    case ResourceName::GoldRings: return "Gold Rings";
    case ResourceName::Prismors: return "Prismor Rings";
    default: return NameOf(resource);
    }
}

// Returns false if the change of the resource is outside the limits in GameData. The result is only reported to
// analytics: the game makes the change anyway.
bool IsValid(ResourceChangedEventName change, ResourceName resource, int quantity, int totalQuantity) {
    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    if (!server) return true;
    const std::vector<GameData_ResourceConstraints>& all = server->GetGameData().ResourceConstraints();
    const auto constraints = std::ranges::find(all, change, &GameData_ResourceConstraints::uniqueID);
    return constraints == all.end() || constraints->ValidateValues(resource, quantity, totalQuantity);
}

}

void GameAnalyticsCollector::RunStartEvent() { Report("run_start"); }

void GameAnalyticsCollector::RunHeadStartEvent() { Report("run_head_start"); }

void GameAnalyticsCollector::PowerUpCollectedEvent(Text powerUpTypeName) {
    Report("power_up_collected", {powerUpTypeName});
}

void GameAnalyticsCollector::RunSpringEvent(Text springType, Text newZone) {
    Report("run_spring", {springType, newZone});
}

void GameAnalyticsCollector::RunBossEvent(Text bossStep) { Report("run_boss", {bossStep}); }

void GameAnalyticsCollector::RunDeathEvent(Text reason) { Report("run_death", {reason}); }

void GameAnalyticsCollector::RunReviveScreenEvent(bool isAdButtonShown, Text reviveTypeUsed, int reviveCost) {
    Report("run_revive_screen", {reviveTypeUsed, reviveCost, isAdButtonShown});
}

void GameAnalyticsCollector::RunEndEvent() { Report("run_end"); }

void GameAnalyticsCollector::AnimalCollectedEvent(Text animalName, int count, int total) {
    Report("animal_collected", {animalName, count, total});
}

void GameAnalyticsCollector::GrizmekDefeatedEvent(Text enemyName, int count) {
    Report("grizmek_defeated", {enemyName, count});
}

void GameAnalyticsCollector::ResourceGivenEvent(ResourceName resource, Text resourceType, Text reason, Text storeId,
                                                int totalQuantity, int quantity, Text cardRarity, Text cardName) {
    Report("resource_given",
           {ResourceText(resource, cardName), resourceType, quantity, reason, storeId, totalQuantity, cardRarity,
            IsValid(ResourceChangedEventName::ResourceGiven, resource, quantity, totalQuantity)});
}

void GameAnalyticsCollector::ResourceUsedEvent(ResourceName resource, Text resourceType, Text reason, Text storeId,
                                               int totalQuantity, int quantity, Text cardRarity, Text cardName) {
    Report("resource_used",
           {ResourceText(resource, cardName), resourceType, quantity, reason, storeId, totalQuantity, cardRarity,
            IsValid(ResourceChangedEventName::ResourceUsed, resource, quantity, totalQuantity)});
}

void GameAnalyticsCollector::ResourceChanged(ResourceName resource, Text resourceType, Text reason, Text storeId,
                                             int totalQuantity, int change, Text cardRarity, Text cardName) {
    const auto report = change > 0 ? &ResourceGivenEvent : &ResourceUsedEvent;
    const int quantity = std::abs(std::max(change, -std::numeric_limits<int>::max()));
    report(resource, resourceType, reason, storeId, totalQuantity, quantity, cardRarity, cardName);
}

void GameAnalyticsCollector::PurchaseCompleteEvent(Text item, Text itemType, Text currency, int price,
                                                   bool internalPurchase) {
    Report("purchase_complete", {item, itemType, internalPurchase, currency, double(price)});
}

void GameAnalyticsCollector::PurchaseFailedEvent(Text item, Text itemType, Text currency, int price, Text reason,
                                                 bool internalPurchase) {
    Guarded([&] { Report("purchase_failed", {item, itemType, internalPurchase, currency, double(price), reason}); });
}

void GameAnalyticsCollector::BundleReceivedEvent(Text id, Text reason) { Report("bundle_received", {id, reason}); }

void GameAnalyticsCollector::WheelSpinEvent(Text prize, int cost, Text currency) {
    Report("wheel_spin", {prize, currency, cost});
}

void GameAnalyticsCollector::CalendarCollectEvent(Text prize, int day) { Report("calendar_collect", {day, prize}); }

void GameAnalyticsCollector::NewMissionEvent(Text missionID, Text missionSet, Text missionList, int missionIndex) {
    Report("new_mission", {missionID, missionSet, missionList, missionIndex});
}

void GameAnalyticsCollector::MissionCompleteEvent(Text missionID, Text missionSet, Text missionList, int missionIndex,
                                                  bool skipped) {
    Report("mission_complete", {missionID, missionSet, missionList, missionIndex, skipped});
}

void GameAnalyticsCollector::MissionCollectEvent(Text missionID, Text missionSet, Text missionList, int missionIndex,
                                                 int xpGain, Text resource, int quantity, Text secondResource,
                                                 int secondQuantity) {
    Report("mission_collect", {missionID, missionSet, missionList, missionIndex, resource, quantity, secondResource,
                               secondQuantity, xpGain});
}

void GameAnalyticsCollector::UpgradeCharacterEvent(Text characterID, Text rarity, Text currency, Text upgradeType,
                                                   int currencyPrice, int upgradeLevel, int xpAwarded, int cardPrice,
                                                   int korvexGain, int gemGain) {
    Guarded([&] {
        Report("upgrade_character", {characterID, upgradeType, upgradeLevel, currency, xpAwarded, cardPrice, korvexGain,
                                     gemGain, rarity, currencyPrice});
    });
}

void GameAnalyticsCollector::UnlockCharacterEvent(Text characterID, Text rarity, Text reason) {
    Guarded([&] { Report("unlock_character", {characterID, reason, rarity}); });
}

void GameAnalyticsCollector::CharacterSelectedEvent(Text screenID, Text characterID, Text rarity, bool isUnlocked) {
    Guarded([&] { Report("character_selected", {screenID, characterID, rarity, isUnlocked}); });
}

void GameAnalyticsCollector::MainMenuCharacterImpressionEvent(Text characterID, Text rarity) {
    Guarded([&] { Report("main_menu_character_impression", {characterID, rarity}); });
}

void GameAnalyticsCollector::BuilderPinCompletedEvent(Text builderPinID, TrackZone zone) {
    Report("builder_pin_completed", {builderPinID, NameOf(zone)});
}

void GameAnalyticsCollector::DailyCollectibleCompleteEvent(int rewardScheduleEntry, Text storeID, Text eventID,
                                                           Text eventName, int lifetimeCollectiblesCompleted,
                                                           int eventCollectiblesCompleted, int timesRewarded,
                                                           Text reason) {
    Report("daily_collectible_complete",
           {rewardScheduleEntry, storeID, eventID, eventName, lifetimeCollectiblesCompleted, eventCollectiblesCompleted,
            timesRewarded, reason});
}

void GameAnalyticsCollector::DailyCollectiblePickedUpEvent(Text eventID, Text collectibleName) {
    Report("daily_collectible_picked_up", {eventID, collectibleName});
}

void GameAnalyticsCollector::NewPlayerEvent() { Report("new_player"); }

void GameAnalyticsCollector::UpdateEvent(Text oldVersion) { Report("update", {oldVersion}); }

void GameAnalyticsCollector::VriskServerLoginEvent(Text socialTarget, Text connectionError,
                                                   bool differentAccountToLocal) {
    Report("server_login", {connectionError, socialTarget, differentAccountToLocal});
}

void GameAnalyticsCollector::VriskServerGatekeeperConnection(Text connectionError, Text gameServerURL) {
    Report("server_gatekeeper", {gameServerURL, connectionError});
}

void GameAnalyticsCollector::VriskServerErrorEvent(Text status, Text error, Text severity) {
    Report("server_error", {error, status, severity});
}

void GameAnalyticsCollector::NewEventEvent(Text eventID, int eventDuration) {
    Report("new_event", {eventID, eventDuration});
}

void GameAnalyticsCollector::VriskServerEventEntered(Text eventName, Text eventID, std::int64_t startDate) {
    Report("event_entered", {eventName, eventID, startDate});
}

void GameAnalyticsCollector::VriskServerEventEffectComplete(Text eventName, Text eventID, Text effectName,
                                                            Text effectID) {
    Report("effect_complete", {eventName, eventID, effectName, effectID});
}

void GameAnalyticsCollector::VriskServerEventComplete(Text eventName, Text eventID) {
    Report("event_complete", {eventName, eventID});
}

void GameAnalyticsCollector::VriskServerEventEffectProgressRace(double goal, double progress, int step, double total,
                                                                Text eventName, Text eventID, Text effectName,
                                                                Text effectID) {
    Report("effect_progress", {eventName, eventID, effectName, effectID, progress, total, goal, step});
}

void GameAnalyticsCollector::ServerInterstitialShownEvent(Text interstitialName) {
    Report("server_interstitial_shown", {interstitialName});
}

void GameAnalyticsCollector::ButtonPressedEvent(Text name, bool enabled) { Report("button_pressed", {name, enabled}); }

void GameAnalyticsCollector::LowFrequencyButtonPressedEvent(Text name, bool enabled) {
    Report("low_frequency_button_pressed", {name, enabled});
}

void GameAnalyticsCollector::AdOpportunityEvent(AdFormatType adFormatType, Text rewardedType, Text reward) {
    Report("ad_opportunity", {GetAdFormatTypeForAnalytics(adFormatType), rewardedType, reward});
}

void GameAnalyticsCollector::AdWatchedEvent(Text adProvider, AdFormatType adFormatType, Text rewardedType,
                                            Text reward) {
    Report("ad_watched", {GetAdFormatTypeForAnalytics(adFormatType), adProvider, rewardedType, reward});
}

void GameAnalyticsCollector::AdFailedEvent(Text adProvider, AdFormatType adFormatType, Text rewardedType, Text reward,
                                           Text errorCode, Text errorMessage) {
    Report("ad_failed",
           {GetAdFormatTypeForAnalytics(adFormatType), adProvider, rewardedType, reward, errorCode, errorMessage});
}

void GameAnalyticsCollector::NewsfeedOpenEvent(Text firstArticlePayload, int numArticles, bool alert,
                                               bool announcementShown, Text announcementPayload) {
    Report("newsfeed_open", {firstArticlePayload, numArticles, alert, announcementShown, announcementPayload});
}

void GameAnalyticsCollector::FtueEvent(Text step, Text code, Text phase, int slowdownPercent, bool useRaceID) {
    Guarded([&] {
        CollectorState& state = Shared<CollectorState>();
        if (state.ClaimOneShot(code))
            Report("ftue", {phase, step, code, useRaceID ? Text(state.RaceID()) : Text(), slowdownPercent});
    });
}

void GameAnalyticsCollector::NewAgeGateDataEvent(Text dialogOption, int numberOfTimesDialogDisplayed) {
    Report("new_age_gate_data", {numberOfTimesDialogDisplayed, dialogOption});
}

void GameAnalyticsCollector::NotificationSentEvent(int priority, Text name, const DateTime& scheduledTime, Text group,
                                                   Text type) {
    Report("notification_sent", {priority, name, scheduledTime.UnixMilliseconds(), group, type});
}

void GameAnalyticsCollector::PlayerLoginEvent() { Report("player_login"); }

void GameAnalyticsCollector::SessionEndedEvent(int totalSeconds) { Report("session_ended", {totalSeconds}); }

void GameAnalyticsCollector::LoadingTimeEvent(Text type, int time) { Report("loading_time", {time, type}); }

Text GameAnalyticsCollector::GetOverlays() {
    struct Overlays {
        Overlays() { text.reserve(256); }
        std::string text;
    };
    std::string& text = Shared<Overlays>().text;
    text.clear();
    for (const Ref<OverlayRoot>& overlay : OverlaySystem::Instance().GetOpenOverlays())
        if (overlay) text.append(text.empty() ? "" : ", ").append(overlay->Identifier());
    return text;
}

Text GameAnalyticsCollector::GetAdFormatTypeForAnalytics(AdFormatType adFormatType) {
    switch (adFormatType) {
    case AdFormatType::Interstitial: return "Interstitial";
    case AdFormatType::Banner: return "Banner";
    case AdFormatType::RewardedVideo: return "Rewarded Video";
    }
    QVOutput::LogError("GameAnalyticsCollector - The current ad format type {0} has not a corresponding one for "
                       "analytics, an empty string will be used instead!",
                       ToText(adFormatType));
    return {};
}
