#include "menus/builder/HappinessBar.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/ui/motion/QVPop.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "progress/characters/portraits/CharacterRewardIcon.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/zones/HappinessSystem.h"
#include "services/server/VriskServer.h"

REGISTER_TYPE(HappinessBar);

namespace {

HappinessSystem& Happiness() { return *HappinessSystem::Instance(); }

RewardParticleType IconsOf(Reward::Prize prize) {
    using enum RewardParticleType;
    constexpr RewardParticleType byPrize[] = {GoldRing, Prismor, XP, Gems};
    return std::size_t(prize) < std::size(byPrize) ? byPrize[int(prize)] : Invalid;
}

}

void HappinessBar::OnCreate() {
    using Self = HappinessBar;
    MonoSingleton::OnCreate();
    EventDispatch::RegisterInterest("ReceivingHappinessBarReward", this, &Self::Event_ReceivingHappinessBarReward);
    EventDispatch::RegisterInterest("ReceivingHappinessBarCharacterReward", this,
                                    &Self::Event_ReceivingHappinessBarCharacterReward);
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::Event_ResetTrackState);
}

void HappinessBar::OnEnable() {
    if (m_happinessBarInited) UpdateHappinessBar(/*resetRewards=*/true);
    Audio::PlayClip(m_barPopAudio, /*loop=*/false);
}

void HappinessBar::Initialise() {
    Object& prizeTemplate = m_prizeTemplate->GetObject();
    prizeTemplate.SetActive(false);
    for (int i = 0; i < Happiness().GetHighestRewardCount(); ++i)
        m_rewards.push_back(CopyOf(*m_prizeTemplate, prizeTemplate.Parent()));
    prizeTemplate.Destroy();

    InitialiseParticleSystem();
    m_happinessBarInited = true;
    UpdateHappinessBar(/*resetRewards=*/true);
}

void HappinessBar::InitialiseParticleSystem() {
    RewardParticleSystem& icons = *RewardParticleSystem::Instance();
    icons.AddStartParticleCallback(RewardParticleType::Hearts, Bind<&HappinessBar::AimHearts>(this));
    icons.AddTargetParticleCallback(RewardParticleType::Hearts, Bind<&HappinessBar::ParticleCallback>(this));
}

// Returns the world position of a point on the bar, from 0 (left end) to 1. The result changes while the bar pops in,
// and when the window is resized.
Vector3 HappinessBar::PointOnBar(float share) const {
    const Rect& bar = m_happinessBarRect->GetRect();
    return m_happinessBarRect->GetObject().ToWorld({bar.x + bar.width * share, bar.y + bar.height / 2, 0});
}

void HappinessBar::AimHearts(RewardParticleType hearts, float) {
    RewardParticleSystem::Instance()->SetParticleDestinationFromUIPosition(hearts, GetBarFillEdge());
}

void HappinessBar::UpdateHappinessBar(bool resetRewards) {
    m_oldHappinessCount = Happiness().GetHappiness();
    ShowHappiness(m_oldHappinessCount);
    m_dimmer->SetColour(m_dimmerColour);
    if (Happiness().WaitingForRewardCollection()) Happiness().ClaimReward();
    UpdateBarIcons(resetRewards);
}

void HappinessBar::ShowHappiness(int happiness) {
    progressFillAmount = Clamp01(Happiness().GetBarProgressForHappiness(happiness));
    m_happinessProgress = Happiness().GetProgressStringForHappiness(happiness);
    m_tooltipPercentage->SetText(LanguageUtils::FormatNumber(int(progressFillAmount * 100 + 0.5f)) + "%");
    m_heartRect->SetAnchors({progressFillAmount, 0.5f}, {progressFillAmount, 0.5f});
    AimHearts(RewardParticleType::Hearts, 0);
}

// Places the reward icons at equal distances along the bar, however much happiness each reward needs.
void HappinessBar::UpdateBarIcons(bool resetRewards) {
    if (resetRewards) ShowFinalReward();
    const auto ladder = Happiness().GetZoneMetaData().Rewards();
    const int next = Happiness().GetNextReward(), steps = int(ladder.size());
    for (int step = 0; step < std::ssize(m_rewards); ++step) {
        RewardIcon& icon = *m_rewards[step];
        icon.GetObject().SetActive(next != HappinessSystem::allCollected && step >= next && step < steps);
        if (step >= steps) continue;

        const Vector2 place{float(step + 1) / float(steps + 1), 0.5f};
        Rectangle::Of(icon).SetAnchors(place, place);
        const auto prize = std::size_t(ladder[step].Type());
        icon.Prize()->SetSprite(prize < m_prizeIcons.size() ? m_prizeIcons[prize] : nullptr);
        icon.GetText()->SetText(LanguageUtils::FormatNumber(ladder[step].Amount()));
    }
}

void HappinessBar::ShowFinalReward() {
    const Reward& reward = Happiness().GetZoneMetaData().CompletedReward();
    const GameData_Characters& characters = ProcessManager::GetSystem<VriskServer>()->GetGameData().Characters();
    const GameData_Character* character = characters.FindCharacterData(reward.Character());

    Object& root = m_characterReward->CharacterRoot()->GetObject();
    root.SetActive(true);
    m_visualContentLoader.PlaceVisual(
        root,
        {.visualType = VisualContentLoader::VisualTypes::CharacterCard,
         .cardRequest = VisualContentLoader::CardRequestData{.characterID = reward.Character(),
                                                             .rarity = character ? character->cardRarity
                                                                                 : CharacterCardRarity::Common,
                                                             .cardType = CharacterCardUISystem::CardType::Stacked,
                                                             .quantity = reward.Amount()},
         .scaleMultiplier = CardScale},
        /*showQuantity=*/true);
}

// Starts to count up the happiness when the first heart has landed.
void HappinessBar::ParticleCallback(RewardParticleType, float duration) {
    if (!Active()) return;
    StopRoutine(m_countUp);
    const int start = std::exchange(m_oldHappinessCount, Happiness().GetHappiness());
    m_countUp = StartRoutine(CountUpHappinessBar(start, m_oldHappinessCount, duration));
}

Routine HappinessBar::CountUpHappinessBar(int startHappiness, int endHappiness, float duration) {
    float sinceTick = m_timeBetweenAudioTicks;
    for (float timer = 0; startHappiness < endHappiness && timer < duration; co_await NextFrame()) {
        sinceTick += Clock::FrameTime();
        if (sinceTick >= m_timeBetweenAudioTicks) {
            Audio::PlayClip(m_audioTick, /*loop=*/false);
            sinceTick = 0;
        }
        timer += Clock::FrameTime();
        const int happiness = int(Lerp(float(startHappiness), float(endHappiness), timer / duration));
        CheckAndClaimRewardForHappiness(happiness);
        ShowHappiness(happiness);
    }
    UpdateHappinessBar(/*resetRewards=*/false);
}

void HappinessBar::CheckAndClaimRewardForHappiness(int happiness) {
    if (Happiness().IsRewardAvailableAtHappiness(happiness)) Happiness().ClaimReward();
}

Routine HappinessBar::ActivateDimmer() {
    for (float timer = 0; timer < m_dimmerDimDuration; co_await NextFrame()) {
        if (!m_claimableArea->Active()) co_return;
        timer += Clock::FrameTime();
        m_dimmer->SetAlpha(m_dimmerOpacity.Evaluate(Clamp01(timer / m_dimmerDimDuration)));
    }
    m_dimmer->SetAlpha(m_dimmerOpacity.Evaluate(m_dimmerDimDuration));
}

void HappinessBar::Event_ReceivingHappinessBarReward(const Reward& reward) {
    const int step = Happiness().GetNextReward() - 1;
    if (!m_happinessBarInited || step < 0 || step >= std::ssize(m_rewards)) return;

    RewardIcon& icon = *m_rewards[step];
    icon.Reset();
    RewardParticleSystem::Instance()->AnimateParticles(IconsOf(reward.Type()), reward.Amount(),
                                                       Vector3(icon.EmitPosition(), 0));
    UpdateBarIcons(/*resetRewards=*/false);
}

void HappinessBar::Event_ReceivingHappinessBarCharacterReward() { m_pop->UnPop(); }

void HappinessBar::Event_ResetTrackState() {
    if (Active() && m_happinessBarInited) UpdateHappinessBar(/*resetRewards=*/true);
}
