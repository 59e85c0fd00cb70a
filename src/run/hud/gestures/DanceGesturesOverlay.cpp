#include "run/hud/gestures/DanceGesturesOverlay.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/store/StoreContent.h"
#include "run/hud/rings/TemporaryInventoryController.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/springs/SpringRewardSystem.h"

REGISTER_TYPE(DanceGesturesOverlay);

namespace {

constexpr auto rings = RewardParticleType::GoldRingBanking;
constexpr std::pair<ResourceName, std::string_view> rewardEntries[] = {{ResourceName::Gems, "SpringReward_Gem"},
                                                                       {ResourceName::Prismors, "SpringReward_Korvex"},
                                                                       {ResourceName::GoldRings, "SpringReward_Ring"}};

}

void DanceGesturesOverlay::AfterShow(const std::any& parameters) {
    const auto* counter = std::any_cast<Ref<TemporaryInventoryController>>(&parameters);
    m_temporaryInventoryController = counter ? *counter : nullptr;
    m_shouldGiveStyleAward = false;
    m_canvasGroup->SetAlpha(1);
    SampleAnimation(1);

    using Self = DanceGesturesOverlay;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnSingleSpringGestureSuccess", &Self::Event_OnSingleSpringGestureSuccess);
    listen("SpringGestureSuccess", &Self::Event_SpringGestureSuccess);
    listen("PauseGameState", &Self::Event_PauseGameState);
    listen("RunCancelled", &Self::Close);
}

void DanceGesturesOverlay::AfterHide() {
    EventDispatch::UnregisterAllInterest(this);
    StopWaitingForRings();
    if (m_temporaryInventoryController) m_temporaryInventoryController->UnpauseCounter(0);
    m_animation->StopAll();
    m_visualContentLoader.Unload();
}

void DanceGesturesOverlay::Event_PauseGameState(bool paused) { m_canvasGroup->SetAlpha(paused ? 0 : 1); }

void DanceGesturesOverlay::SampleAnimation(float normalisedTime) const {
    if (!m_animation->PlayDefault()) return;
    m_animation->State(m_animation->DefaultName())->SetNormalisedTime(normalisedTime);
    m_animation->Sample();
    m_animation->StopAll();
}

void DanceGesturesOverlay::SetVisualDataForStoreGroup(ResourceName resource) {
    for (const auto& [kind, entry] : rewardEntries)
        if (kind == resource)
            m_visualData = {.storeEntryRequest = StoreContent::GetStoreEntryNoAsserts(entry),
                            .scaleMultiplier = m_currencyImageScaleMultiplier};
}

void DanceGesturesOverlay::PlayReward(float speed, std::string_view count) {
    m_visualContentLoader.PlaceVisual(*m_currencyImage, m_visualData, /*showQuantity=*/true);
    m_rewardCountText->SetText(count);
    m_styleBonusText->SetActive(m_shouldGiveStyleAward);
    m_animation->StopAll();
    if (m_animation->PlayDefault()) m_animation->State(m_animation->DefaultName())->SetSpeed(speed);
}

void DanceGesturesOverlay::Event_OnSingleSpringGestureSuccess(CartesianDir) {
    const auto& reward = SpringRewardSystem::Instance().LastReward();
    if (!reward) return EventDispatch::GenerateEvent("SpringRewardCompleted", Zolt::Handling()->PostGestureDelay());

    const bool isCard = reward->rewardType == ResourceName::Card;
    if (isCard)
        m_visualData = {.visualType = VisualContentLoader::VisualTypes::CharacterCard,
                        .cardRequest = {{.characterID = reward->cardCharacter,
                                         .cardType = CharacterCardUISystem::CardType::Stacked,
                                         .quantity = reward->quantity}}};
    else SetVisualDataForStoreGroup(reward->rewardType);
    PlayReward(m_springRewardAnimationSpeed, isCard ? "" : std::to_string(reward->quantity));
    StartWhileShown(AwaitReward());
}

Routine DanceGesturesOverlay::AwaitReward() {
    const Ref<ClipState> clip = m_animation->State(m_animation->DefaultName());
    co_await Until(
        [&] { return !clip || !clip->Enabled() || clip->NormalisedTime() >= m_normalisedAnimationRewardComplete; });
    EventDispatch::GenerateEvent("SpringRewardCompleted", m_postRewardDelay);
}

void DanceGesturesOverlay::Event_SpringGestureSuccess() {
    m_shouldGiveStyleAward = true;
    if (m_temporaryInventoryController) m_temporaryInventoryController->PauseCounter();
    m_numRingsAwarded = SpringRewardSystem::Instance().StyleBonus();
    SetVisualDataForStoreGroup(ResourceName::GoldRings);
    PlayReward(1, LanguageUtils::FormatNumber(m_numRingsAwarded));
    if (!m_animation->IsPlayingAny()) EndDancingInSeconds(0);
}

void DanceGesturesOverlay::Action_ShowTemporaryInventory() {
    if (!m_shouldGiveStyleAward || !m_temporaryInventoryController) return;
    m_temporaryInventoryController->ResetPosition();
    m_temporaryInventoryController->Show(/*animate=*/true);
}

void DanceGesturesOverlay::Action_SpawnRings() {
    if (!m_shouldGiveStyleAward) return;
    const Ref<RewardParticleSystem> particles = RewardParticleSystem::Instance();
    if (!particles || !m_temporaryInventoryController) return EndDancingInSeconds(0);
    particles->AddTargetParticleCallback(rings, Bind<&DanceGesturesOverlay::OnRingsArrived>(this));
    particles->SetParticleDestinationFromUIPosition(
        rings, m_temporaryInventoryController->RingIconRectTransform()->Position());
    particles->AnimateParticles(rings, m_numRingsAwarded, m_currencyImage->Position());
}

void DanceGesturesOverlay::StopWaitingForRings() {
    if (RewardParticleSystem::NotNull())
        RewardParticleSystem::Instance()->RemoveTargetParticleCallback(
            rings, Bind<&DanceGesturesOverlay::OnRingsArrived>(this), /*failSilently=*/true);
}

void DanceGesturesOverlay::OnRingsArrived(RewardParticleType, float duration) {
    StopWaitingForRings();
    EndDancingInSeconds(duration);
}

void DanceGesturesOverlay::EndDancingInSeconds(float seconds) {
    if (m_temporaryInventoryController) m_temporaryInventoryController->UnpauseCounter(seconds);
    StartWhileShown(CallAfter(Seconds(seconds + m_delayAfterParticlesSeconds),
                              [] { EventDispatch::GenerateEvent("DancingRewardFlowFinished"); }));
}
