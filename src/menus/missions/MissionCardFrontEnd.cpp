#include "menus/missions/MissionCardFrontEnd.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/time/TimeValidation.h"
#include "common/ui/timing/UnscaledTimeAnimation.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "services/adverts/QVVideoButtonHelper.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/stacks/BackButtonHandler.h"

REGISTER_TYPE(MissionCardFrontEnd);

namespace {
RewardParticleType ParticleOf(Reward::Prize prize) {
    switch (prize) {
    case Reward::Prize::Rings: return RewardParticleType::GoldRing;
    case Reward::Prize::Prismors: return RewardParticleType::Prismor;
    case Reward::Prize::Xp: return RewardParticleType::XP;
    case Reward::Prize::Gems: return RewardParticleType::Gems;
    default: return RewardParticleType::Invalid;
    }
}
}

void MissionCardFrontEnd::OnCreate() {
    m_replaceButton->SetCustomInteractEvaluation(Bind<&MissionCardFrontEnd::CanReplaceMission>(this));
    m_skipCooldownButton->SetCustomInteractEvaluation(Bind<&MissionCardFrontEnd::CanSkipMissionCooldown>(this));
    m_skipCooldownButton->SetCustomDisabledText(Bind<&MissionCardFrontEnd::GetSkipMissionCooldownText>(this));
    m_baseSortingOrder = m_canvas->SortingOrder();
    m_contentLoaders.resize(m_rewardData.size());
    // The player can pay for a new mission by watching a video. Listen even while this card is inactive, so that the
    // payment is never missed.
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this,
                                    &MissionCardFrontEnd::Event_OnStorePurchaseCompleted);
}

void MissionCardFrontEnd::OnEnable() {
    MissionCardInGame::OnEnable();
    BackButtonHandler::Instance().AddBackButtonListener(Bind<&MissionCardFrontEnd::OnBackButton>(this),
                                                        BackButtonHandler::MediumPriority);
}

void MissionCardFrontEnd::OnDisable() {
    MissionCardInGame::OnDisable();
    if (const Ref<BackButtonHandler> handler = ProcessManager::GetSystemSafe<BackButtonHandler>())
        handler->RemoveBackButtonListener(Bind<&MissionCardFrontEnd::OnBackButton>(this),
                                          BackButtonHandler::MediumPriority);
}

void MissionCardFrontEnd::SetupMissionCard() {
    m_canvas->SetSortingOrder(m_baseSortingOrder);
    MissionCardInGame::SetupMissionCard();
}

void MissionCardFrontEnd::UpdateTrackedMission() {
    m_mission = Missions().GetMissionForCollection(m_trackedSlotIndex);
    if (!m_mission) MissionCardBase::UpdateTrackedMission();
}

void MissionCardFrontEnd::UpdateContent() {
    MissionCardInGame::UpdateContent();
    if (m_mission) ShowRewards();
}

void MissionCardFrontEnd::ShowRewards() {
    const std::span<const Reward> rewards = m_mission->GetRewards();
    if (rewards.empty())
        QVOutput::LogError(
            "MissionCardFrontEnd::UpdateContent() Update the UI rewards but 0 rewards have been provided.");
    if (rewards.size() > m_rewardData.size())
        QVOutput::LogError(
            "MissionCardFrontEnd::UpdateContent() Mission contains more rewards than the UI can display.");

    for (std::size_t i = 0; i < m_rewardData.size(); ++i) {
        const MissionReward& widget = m_rewardData[i];
        widget.root->SetActive(i < rewards.size());
        if (i >= rewards.size()) continue;
        widget.amount->GetObject().SetActive(rewards[i].Type() != Reward::Prize::Cards);
        widget.amount->SetText(LanguageUtils::FormatNumber(rewards[i].Amount()));
        m_contentLoaders[i].PlaceVisual(*widget.icon, Missions().GetRewardVisualData(rewards[i]),
                                        /*showQuantity=*/true);
    }
}

void MissionCardFrontEnd::Action_CollectMission() {
    if (!m_mission || !m_mission->IsMissionComplete() || PendingState()) return;
    LaunchRewards();
    Missions().CollectMission(m_trackedSlotIndex);
    m_animation->Play("Mission Collect", Bind<&MissionCardFrontEnd::SetupMissionCard>(this));
}

void MissionCardFrontEnd::LaunchRewards() const {
    const std::span<const Reward> rewards = m_mission->GetRewards();
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const RewardParticleType kind = ParticleOf(rewards[i].Type());
        const Object& source = i < m_rewardData.size() ? *m_rewardData[i].icon : GetObject();
        RewardParticleSystem::Instance()->SetParticleSourceFromUIPosition(kind, source.Position());
        RewardParticleSystem::Instance()->AnimateParticles(kind, rewards[i].Amount());
    }
}

void MissionCardFrontEnd::Action_EnterSwapMissionState() {
    if (PendingState())
        return QVOutput::LogError("MissionCardFrontEnd::Action_EnterSwapMissionState() Attempting to change the state "
                                  "whilst a state change is in progress.");
    if (!CanReplaceMission()) {
        const TimeSpan wait = Missions().GetTimeUntilCanReplaceMission(m_trackedSlotIndex);
        m_replaceDelayText->SetText(GetTimeText(wait, "MISSION_REFRESH_COOLDOWN"_text));
        return m_tooltipReplaceDelay->Activate();
    }
    SetPendingState(State::SwapMissionState, "Mission Swap");
    m_canvas->SetSortingOrder(m_baseSortingOrder + SwapStateLayerOffset);
}

void MissionCardFrontEnd::Action_LeaveSwapMissionState() {
    if (CurrentState() == State::SwapMissionState) return LeaveSwapState();
    QVOutput::LogError(
        "MissionCardFrontEnd::Action_LeaveSwapMissionState() Attempting to leave a state which has not been entered.");
}

void MissionCardFrontEnd::LeaveSwapState() {
    if (PendingState()) return;
    SetPendingState(State::InProgressState, "Mission Swap Cancel");
    m_canvas->SetSortingOrder(m_baseSortingOrder);
}

bool MissionCardFrontEnd::OnBackButton() {
    if (CurrentState() == State::SwapMissionState) LeaveSwapState();
    return CurrentState() == State::SwapMissionState || PendingState() == State::SwapMissionState;
}

void MissionCardFrontEnd::Action_SwapMission() {
    if (!CanReplaceMission())
        return QVOutput::LogError(
            "MissionUI::Action_SwapMission() Attempting to swap a mission when the button should be disabled.");
    StartVideoPurchase(MissionSystem::ReplaceMissionStoreIdentifier, &MissionSystem::ReplaceMission,
                       StoreReason::SwapMission);
}

void MissionCardFrontEnd::Action_SkipCooldown() {
    if (!CanSkipMissionCooldown())
        return QVOutput::LogError("MissionUI::Action_SkipCooldown() Attempting to skip a mission cooldown when the "
                                  "button should be disabled.");
    StartVideoPurchase(MissionSystem::SkipWaitStoreIdentifier, &MissionSystem::SkipCooldown,
                       StoreReason::SkipMissionCooldown);
}

std::string MissionCardFrontEnd::GetSkipMissionCooldownText() const {
    if (CanSkipMissionCooldown()) return {};
    return GetTimeText(Missions().GetTimeUntilCanSkipMissionCooldown(m_trackedSlotIndex), "MISSION_SKIP_COOLDOWN"_text);
}

void MissionCardFrontEnd::StartVideoPurchase(std::string_view storeID, decltype(StoreRequest::action) action,
                                             std::string_view reason) {
    if (m_request) return;
    m_request = {storeID, action, TimeValidation::GetCurrentTimeUtc()};
    if (!StorePurchases::RequestPurchase(storeID, StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem, reason))
        m_request.reset(); // or this card would react to another card's purchase
}

void MissionCardFrontEnd::Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result) {
    const std::optional<StoreRequest> request = std::exchange(m_request, {});
    if (!request || !entry || entry->m_identifier != request->storeID || result != StorePurchases::Result::Reward)
        return;
    (Missions().*request->action)(m_trackedSlotIndex, request->timeUTC);
    if (Active()) SetupMissionCard();
}
