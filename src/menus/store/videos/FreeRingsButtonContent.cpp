#include "menus/store/videos/FreeRingsButtonContent.h"
#include "core/logging/QVOutput.h"
#include "progress/store/StoreContent.h"
#include "services/analytics/QelboSDKEvent.h"
#include "services/server/VriskServer.h"

REGISTER_TYPE(FreeRingsButtonContent);

namespace {
constexpr float RefreshTime = 5;
}

FreeRingsButtonContent::FreeRingsButtonContent()
    : RewardedVideoAd({.storeID = "Free Rings With Rewarded Video",
                       .saveKeys = {"TimeWindowStartVideoForFree", "NumUsesSinceTimeWindowStartVideoForFree"},
                       .adPosition = StoreReason::VideoAdForFreeGoldRings}) {}

void FreeRingsButtonContent::OnEnable() {
    UpdateFreeRingsGameData(ProcessManager::GetSystem<VriskServer>()->GetGameData());
    RewardedVideoAd::OnEnable();
    EventDispatch::RegisterInterest("ProvideContent", this, &FreeRingsButtonContent::Event_ProvideContent);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &FreeRingsButtonContent::Event_GameDataUpdated);
    if (!m_refreshing) m_refreshing = StartRoutine(KeepFresh());
}

void FreeRingsButtonContent::OnDisable() {
    RewardedVideoAd::OnDisable();
    EventDispatch::UnregisterInterest("ProvideContent", this);
    EventDispatch::UnregisterInterest("GameDataUpdated", this);
}

Routine FreeRingsButtonContent::KeepFresh() {
    while (true) {
        co_await RealSeconds(RefreshTime);
        if (!ButtonActive()) RefreshAdState();
    }
}

void FreeRingsButtonContent::Event_GameDataUpdated(const GameData& data, GameData::GameDataTypes type) {
    if (type == GameData::GameDataTypes::Server) UpdateFreeRingsGameData(data);
}

void FreeRingsButtonContent::UpdateFreeRingsGameData(const GameData& data) {
    const GameData_FreeRingsAd& tuning = data.FreeRingsAd();
    OverrideRewardedVideoParameters(tuning.timeWindowLengthHours, tuning.allowedUsesInTimeWindow);
    StoreEntry* entry = Entry();
    if (!entry)
        return QVOutput::LogError(
            "No valid store entry found for the free rings button content with the identifier {}.",
            StoreContent::FormatIdentifier(m_kind.storeID));

    m_ringsAwarded = tuning.ringsAwarded;
    if (entry->m_defaults.m_awards.m_baseRings == m_ringsAwarded) return;
    for (StoreEntry::Awards* awards : {&entry->m_awards, &entry->m_defaults.m_awards})
        awards->m_baseRings = awards->m_playerRings = m_ringsAwarded;
    EventDispatch::GenerateEvent("OnStoreEntryDefaultsUpdated");
}

void FreeRingsButtonContent::Action_PressWatchAdButton() {
    QelboSDKEvent::AdTapped(m_kind.adPosition);
    Trigger_RewardedVideo(StoreReason::VideoAdForFreeGoldRings);
}

void FreeRingsButtonContent::Event_ProvideContent(std::string_view storeID, std::string_view, std::string_view, int,
                                                  ProvideContentSource, RewardReason, StorePurchases::ShowDialog,
                                                  std::string_view, bool) {
    if (Entry() && storeID == Entry()->m_identifier) DoReward();
}

void FreeRingsButtonContent::DoReward() {
    RewardedVideoAd::DoReward();
    m_used = false; // let the player watch another video at once
    RefreshAdState();
}
