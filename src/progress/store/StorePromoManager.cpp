#include "progress/store/StorePromoManager.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "engine/graphics/assets/Sprite.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/store/EventEffectStorePromotionX2.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/DoubleStoreRings.h"
#include "progress/store/StoreContent.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(StorePromoManager);

namespace {

using enum PlayerStats::StatNames;
using enum PlayerStats::DateNames;

// The promotion's dialog shows again after a number of runs, or after this many hours.
constexpr int HOURS_PER_DAY_REFRESH = 16;

int Runs() { return PlayerStats::GetStat(NumberOfRuns_Total); }

bool HasLearnedTheGame() {
    return FTUEManager::IsTrackTutorialComplete() && FTUEManager::IsPhaseComplete(FTUEPhase::PlayedAfterFirstBuild);
}

void RestartInterval() {
    PlayerStats::SetStat(StorePromoRun, Runs());
    PlayerStats::SetDate(StorePromoDay, TimeValidation::GetCurrentTimeLocal());
}

}

void StorePromoManager::OnStart() {
    EventDispatch::RegisterInterest("GameDataUpdated", this, &StorePromoManager::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("EventAction", this, &StorePromoManager::Event_EventAction);
    EventDispatch::RegisterInterest("MainMenuActive", this, &StorePromoManager::Event_MainMenuActive);
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this,
                                    &StorePromoManager::Event_OnStorePurchaseCompleted, EventDispatch::Priority::High);
}

void StorePromoManager::OnUpdate() {
    if (m_activeStorePromo && GetTimeRemaining(*m_activeStorePromo) == TimeSpan()) SetActivePromotion();
}

bool StorePromoManager::IsActive(StorePromotionRoots promotion) {
    return GetActivePromotion() && GetActivePromotion()->m_promoID == promotion;
}

TimeSpan StorePromoManager::GetActiveTimeLeft() {
    return GetActivePromotion() ? Instance()->GetTimeRemaining(*GetActivePromotion()) : TimeSpan();
}

TimeSpan StorePromoManager::GetTimeRemaining(const StorePromo& promotion) const {
    const TimeSpan left = promotion.m_promoID == StorePromotionRoots::X2_rings
                              ? promotion.m_endDate - TimeValidation::GetCurrentTimeUtc()
                              : PlayerStats::GetDate(StarterPackDate).AddHours(m_hoursToRunStarter) -
                                    TimeValidation::GetCurrentTimeLocal();
    return std::max(left, TimeSpan());
}

void StorePromoManager::Event_GameDataUpdated(const GameData& data, GameData::GameDataTypes type) {
    if (type != GameData::GameDataTypes::Server) return;
    const GameData_StarterPack& tuning = data.StarterPack();
    m_hoursToRunStarter = tuning.hoursToRun;
    m_starterInitalRunsConstraint = tuning.minimumRunsRequired;
    m_starterPromo.reset();
    if (tuning.enabled) m_starterPromo = {StorePromotionRoots::Starter_pack, &m_starterData, tuning.showIntervalRuns};
    SetActivePromotion();
}

void StorePromoManager::Event_EventAction(const Event&, Event::EventActions) {
    m_x2Promo = ConfigureX2StorePromo();
    SetActivePromotion();
}

std::optional<StorePromoManager::StorePromo> StorePromoManager::ConfigureX2StorePromo() const {
    const auto* effect = EventManager::GetEffectOfType<EventEffectStorePromotionX2>();
    if (!effect) return {};
    return StorePromo{StorePromotionRoots::X2_rings, &m_x2Data, effect->ShowIntervalRuns(),
                      effect->ParentEvent()->EndUtc()};
}

void StorePromoManager::Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result) {
    if (!entry || !m_activeStorePromo) return;
    if (entry == StoreContent::GetStoreEntry(m_activeStorePromo->m_promoData->m_storeBundleId)) SetActivePromotion();
}

void StorePromoManager::SetActivePromotion() {
    const auto isRunning = [this](const std::optional<StorePromo>& promotion) {
        return promotion && GetTimeRemaining(*promotion) > TimeSpan() &&
               !StoreContent::OneShot_IsPurchased(StoreContent::GetStoreEntry(promotion->m_promoData->m_storeBundleId));
    };
    const StorePromo* before = m_activeStorePromo;
    m_activeStorePromo = isRunning(m_starterPromo) ? &*m_starterPromo : isRunning(m_x2Promo) ? &*m_x2Promo : nullptr;
    DoubleStoreRings::SetDoubleRingsActive(IsActive(StorePromotionRoots::X2_rings));
    if (m_activeStorePromo != before) EventDispatch::GenerateEvent("RequestStoreRefresh");
}

void StorePromoManager::ShowActiveDialog() {
    if (!GetActivePromotion()) return;
    const std::string& dialog = GetActivePromotion()->m_promoData->m_dialogId;
    if (!DialogStack::GetDialogShownOrQueued(dialog)) DialogStack::ShowDialog(dialog);
}

void StorePromoManager::Event_MainMenuActive() {
    SetActivePromotion();
    if (IsActive(StorePromotionRoots::Starter_pack)) return ShowStarterPack();
    if (!m_activeStorePromo || !ShowPromo()) return;
    ShowActiveDialog();
    PropertyStore::SaveDelayed();
}

void StorePromoManager::ShowStarterPack() const {
    if (PlayerStats::GetStat(StarterPackSeen) == 0) {
        if (TutorialProgress::IsTrackTutorialEnabled() || Runs() < m_starterInitalRunsConstraint) return;
        RestartInterval();
    } else if (!ShowPromo()) {
        return;
    }
    if (!HasLearnedTheGame()) return;
    PlayerStats::IncreaseStat(StarterPackSeen, 1);
    PropertyStore::SaveDelayed();
    ShowActiveDialog();
}

// Returns true if it is time to show the promotion's dialog. In this case, also restarts the waiting time until the
// dialog is shown again.
bool StorePromoManager::ShowPromo() const {
    if (!FTUEManager::AllowNormalGameplay() || !HasLearnedTheGame()) return false;
    if ((TimeValidation::GetCurrentTimeLocal() - PlayerStats::GetDate(StorePromoDay)).TotalHours() >
        HOURS_PER_DAY_REFRESH) {
        RestartInterval();
        return true;
    }
    if (Runs() < PlayerStats::GetStat(StorePromoRun) + m_activeStorePromo->m_runsConstraint) return false;
    PlayerStats::SetStat(StorePromoRun, Runs());
    return true;
}
