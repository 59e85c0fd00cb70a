/*
 * Runs the shared life of a rewarded video button: decides whether to offer a video, asks the
 * store for it and books the reward. Loaded game data, enabling and the opening of the store lead
 * to RefreshAdState, which sets m_buttonEnabled. A press goes through Trigger_RewardedVideo to
 * StorePurchases, and the reward comes back as the event "OnEventAwarded", which is heard only
 * while the component is enabled.
 */
#include "menus/store/videos/RewardedVideoAd.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/logging/QVOutput.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreUtils.h"
#include "services/analytics/QelboSDKEvent.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(RewardedVideoAd);

void RewardedVideoAd::OnCreate() { LoadEvent::RegisterInterest(this, &RewardedVideoAd::Event_OnGameDataLoaded); }

void RewardedVideoAd::OnEnable() {
    EventDispatch::RegisterInterest("OnEventAwarded", this, &RewardedVideoAd::Event_OnEventAwarded);
    m_used = m_haveVideo = false;
    Event_OnGameDataLoaded(PropertyStore::GetActiveProperties());
    if (!StoreContent::StoreInitialised()) StartRoutine(RefreshOnceTheStoreOpens());
}

void RewardedVideoAd::OnDisable() { EventDispatch::UnregisterInterest("OnEventAwarded", this); }

void RewardedVideoAd::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_window.Load(properties, m_kind.saveKeys);
    // The saved window is loaded even for an inactive object, but the offer waits for OnEnable, so
    // analytics don't count a button that isn't shown.
    if (GetObject().Active()) RefreshAdState();
}

Routine RewardedVideoAd::RefreshOnceTheStoreOpens() {
    co_await Until(&StoreContent::StoreInitialised);
    RefreshAdState();
}

void RewardedVideoAd::RefreshAdState() {
    m_buttonEnabled = !m_used && RewardAvailable() && GetAdAvailable();
    // std::exchange returns the old flag, so only the first offer since OnEnable is reported.
    if (m_buttonEnabled && !std::exchange(m_haveVideo, true)) QelboSDKEvent::AdOffered(m_kind.adPosition);
}

bool RewardedVideoAd::RewardAvailable() const {
    return m_allowedUsesInTimePeriod > 0 && m_window.HasRoom(Limit(), TimeValidation::GetCurrentTimeLocal());
}

bool RewardedVideoAd::GetAdAvailable() { return TimeValidation::TrustedTime() && StoreUtils::IsVideoAdAvailable(); }
bool RewardedVideoAd::CanWatchAd() { return !StoreUtils::IsStoreBusy(); }
StoreEntry* RewardedVideoAd::Entry() const { return StoreContent::GetStoreEntry(m_kind.storeID); }

void RewardedVideoAd::OverrideRewardedVideoParameters(float hours, int uses) {
    m_timeWindowLengthHours = hours;
    m_allowedUsesInTimePeriod = uses;
}

void RewardedVideoAd::Trigger_RewardedVideo(std::string_view reason) {
    const bool adAvailable = GetAdAvailable(), canWatch = CanWatchAd();
    QVOutput::LogWarning("{}---{}", engine::ToText(adAvailable), engine::ToText(canWatch));
    // m_buttonEnabled may date from an earlier refresh, so the ad and the store are asked again at
    // the press.
    if (!m_buttonEnabled || !adAvailable || !canWatch || !StorePurchases::TakesRequests()) return;
    ScreenBlockController::Instance()->BlockForFiveSeconds();
    StorePurchases::RequestPurchase(m_kind.storeID, StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem,
                                    reason);
}

void RewardedVideoAd::Event_OnEventAwarded(const StoreEntry* entry) {
    if (entry == Entry()) DoReward();
}

void RewardedVideoAd::DoReward() {
    m_window.Count(Limit(), TimeValidation::GetCurrentTimeLocal());
    m_window.Store(m_kind.saveKeys);
    // Keeps RefreshAdState from enabling the button again before the next OnEnable, even if the
    // window still has room.
    m_used = true;
    m_buttonEnabled = false;
}
