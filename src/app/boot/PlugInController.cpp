#include "app/boot/PlugInController.h"
#include "common/events/EventDispatch.h"
#include "core/systems/ProcessManager.h"
#include "engine/text/Numbers.h"
#include "engine/text/Unicode.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "progress/store/StoreEntry.h"
#include "progress/store/StorePurchases.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/analytics/AnalyticsSettings.h"
#include "services/analytics/AttributionSdk.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/Sessions.h"
#include "services/analytics/library/Analytics.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/ServiceSettings.h"
#include "services/platform/notifications/LocalNotificationManager.h"

REGISTER_TYPE(PlugInController);

namespace {

// Identifies the store item that the player gets for watching a rewarded video. Empty for other adverts.
struct AdReward {
    explicit AdReward(AdFormatType format) {
        const StoreEntry* entry = StorePurchases::RewardedVideoPurchase();
        if (format != AdFormatType::RewardedVideo || !entry) return;
        type = entry->TypeName();
        identifier = entry->m_identifier;
    }

    std::string_view type, identifier;
};

bool HaveNames(AdProviderType provider, AdFormatType format) {
    return !NameOf(provider).empty() && !NameOf(format).empty();
}

void ReportAdEnd(AdProviderType provider, AdFormatType format, std::string_view success) {
    if (HaveNames(provider, format))
        AppsFlyerAnalyticsCollector::AdEndEvent(ToLower(NameOf(provider)), ToLower(NameOf(format)), success);
}

}

void PlugInController::OnStart() {
    Analytics::Initialise(std::make_unique<AnalyticsSettings>());
    Sessions::SessionStarted();
    AppsFlyerAnalyticsCollector::AfLoginEvent();
    EventDispatch::RegisterInterest("OnAllAssetsLoaded", this, &PlugInController::Event_OnAllAssetsLoaded);
    EventDispatch::RegisterInterest("AgeConfirmed", this, &PlugInController::Event_AgeConfirmed);
    StartRoutine(WatchAdverts());
}

void PlugInController::OnPause(bool paused) {
    if (paused) return;
    EventDispatch::GenerateEvent("SessionStarted");
    EventDispatch::GenerateEvent("OnAppLeavesBackground");
}

void PlugInController::Event_AgeConfirmed() const {
    ProcessManager::GetSystem<LocalNotificationManager>()->InitialiseFromAgeGate();
}

void PlugInController::InitAppsFlyer() {
    AttributionSdk::Initialise(ServiceSettings::attributionKey(), ServiceSettings::attributionAppId(),
                               /*anonymiseUser=*/VriskLegalPlugin::RestrictedAgeMode());
    AttributionSdk::Start();
}

Routine PlugInController::WatchAdverts() {
    co_await QVAdvertisement::WaitUntilInitialised();
    AdCallback& adverts = QVAdvertisement::Instance().GetAdCallback();
    adverts.OnShown.Add(Bind<&PlugInController::OnAdShown>(this));
    adverts.OnHidden.Add(Bind<&PlugInController::OnAdHidden>(this));
    adverts.OnError.Add(Bind<&PlugInController::OnAdError>(this));
    adverts.OnReceivedReward.Add(Bind<&PlugInController::OnReceivedReward>(this));
    adverts.OnImpressionSuccess.Add(&AttributionSdk::LogAdRevenue);
}

void PlugInController::OnAdShown(AdProviderType provider, AdFormatType format) const {
    if (HaveNames(provider, format))
        AppsFlyerAnalyticsCollector::AdStartedEvent(ToLower(NameOf(provider)), ToLower(NameOf(format)));
    const AdReward reward(format);
    GameAnalyticsCollector::AdWatchedEvent(NameOf(provider), format, reward.type, reward.identifier);
}

// Reports the end of an advert. Ignores rewarded videos, because OnReceivedReward reports those.
void PlugInController::OnAdHidden(AdProviderType provider, AdFormatType format) const {
    if (format != AdFormatType::RewardedVideo) ReportAdEnd(provider, format, "true");
}

void PlugInController::OnReceivedReward(AdProviderType provider, bool success) const {
    ReportAdEnd(provider, AdFormatType::RewardedVideo, engine::ToText(success));
}

void PlugInController::OnAdError(AdProviderType provider, AdFormatType format, std::string_view code,
                                 std::string_view message) const {
    const AdReward reward(format);
    GameAnalyticsCollector::AdFailedEvent(NameOf(provider), format, reward.type, reward.identifier, code, message);
}
