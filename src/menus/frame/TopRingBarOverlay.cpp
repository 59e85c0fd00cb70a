#include "menus/frame/TopRingBarOverlay.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/LanguageUtils.h"
#include "common/saves/ActiveProperties.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/ui/Rectangle.h"
#include "progress/levels/XpSystem.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/tutorial/TutorialProgress.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(TopRingBarOverlay);

namespace {

constexpr float leastVisibleFill = 0.05f;

int Wallet(bool isGold) { return isGold ? RingStorage::TotalBankedRings() : RingStorage::TotalStarRings(); }

int ValueOnTheWay(int start, int end, float timer, float duration) {
    return TruncateToInt(start + double(Clamp01(timer / duration)) * (double(end) - start));
}

}

void TopRingBarOverlay::OnCreate() {
    OverlayRoot::OnCreate();
    s_instance = this;
    LoadEvent::RegisterInterest(this, &TopRingBarOverlay::Event_OnGameDataLoaded);
}

void TopRingBarOverlay::Event_OnGameDataLoaded(const ActiveProperties&) {
    UpdateBindingSources(/*allowAnimation=*/false);
    UpdateXpParticleTarget();
}

void TopRingBarOverlay::AfterShow(const std::any&) {
    using Self = TopRingBarOverlay;
    UpdateBindingSources(std::exchange(m_allowAnimationAtNextShow, false));
    StartWhileShown(Follow());
    SetOptionsButton(MenuStack::GetCurrentPageEnum());
    EventDispatch::RegisterInterest("MenuEnteringPage", this, &Self::SetOptionsButton);
    EventDispatch::RegisterInterest("MenuLeavingPage", this, &Self::SetOptionsButton);
    EventDispatch::RegisterInterest("OnRingsAwarded", this, &Self::Event_OnRingsAwarded);
    EventDispatch::RegisterInterest("OnStarRingsAwarded", this, &Self::Event_OnStarRingsAwarded);
}

void TopRingBarOverlay::BeforeHide() {
    EventDispatch::UnregisterAllInterest(this);
    m_toolTip->Deactivate();
    Stop();
}

// Ends all animations that count up rings or XP, and shows the final numbers.
void TopRingBarOverlay::Stop() {
    if (m_gold.routine) ShowRingsAtOnce(true);
    if (m_stars.routine) ShowRingsAtOnce(false);
    if (m_xp.routine) ShowXPAtOnce();
    m_particlesAnimatedCounter = 0;
}

Routine TopRingBarOverlay::Follow() {
    co_await NextFrame(); // wait for the layout
    if (!std::exchange(m_initialised, true)) ListenToParticles();
    for (;;) {
        if (m_inventoryRect->WorldBounds() != m_cachedRect) AimParticles();
        UpdateBindingSources(/*allowAnimation=*/true);
        co_await NextFrame();
    }
}

void TopRingBarOverlay::UpdateBindingSources(bool allowAnimation) {
    if (!allowAnimation) {
        m_particlesAnimatedCounter = 0;
        ShowXPAtOnce();
        ShowRingsAtOnce(true);
        ShowRingsAtOnce(false);
        m_isLevelingUp = false;
        return;
    }
    if (!IsShowing()) return;

    if (!IsCurrencyAnimationPaused()) {
        FollowRings(true);
        FollowRings(false);
    }
    if (DialogStack::IsDialogShown()) return;
    if (XpSystem::XpAmount() != m_xp.old && !RewardParticleSystem::AnimatingParticle(RewardParticleType::XP))
        RestartXP(m_maxTimeBetweenRingCountUp * (float(XpSystem::XpAmount()) - float(m_xp.old)));
    if (m_xp.routine) UpdateXpParticleTarget();
}

void TopRingBarOverlay::ListenToParticles() {
    using enum RewardParticleType;
    RewardParticleSystem& icons = *RewardParticleSystem::Instance();
    for (const RewardParticleType type : {XP, GoldRing, Prismor}) {
        icons.AddStartParticleCallback(type, Bind<&TopRingBarOverlay::StartParticleCallback>(this));
        icons.AddTargetParticleCallback(type, Bind<&TopRingBarOverlay::TargetParticleCallback>(this));
    }
}

void TopRingBarOverlay::AimParticles() {
    RewardParticleSystem& icons = *RewardParticleSystem::Instance();
    m_cachedRect = m_inventoryRect->WorldBounds();
    m_xpProgressPosition = m_xpBarRect->GetObject().Position();
    m_xpRadius = TargetAmount * m_xpBarRect->WorldBounds().width;
    m_xpProgressLocalPosition = icons.GetUIPositionToLocalPosition(m_xpProgressPosition);
    m_xpLocalRadius = icons.GetUIPositionToLocalPosition(m_xpProgressPosition + Direction::right * m_xpRadius).x -
                      m_xpProgressLocalPosition.x;

    icons.SetParticleDestinationFromUIPosition(RewardParticleType::GoldRing, m_goldRingRect->GetObject().Position());
    icons.SetParticleDestinationFromUIPosition(RewardParticleType::Prismor, m_korvexRect->GetObject().Position());
    UpdateXpParticleTarget();
}

void TopRingBarOverlay::UpdateXpParticleTarget() {
    if (const Ref<RewardParticleSystem> icons = RewardParticleSystem::Instance())
        icons->SetParticleDestinationFromLocalPosition(RewardParticleType::XP, GetXpParticleTarget());
}

Vector2 TopRingBarOverlay::GetXpParticleTarget() const {
    return m_xpProgressLocalPosition + Vector2(GetXPBarFillRotation() * Direction::up * m_xpLocalRadius);
}

Quaternion TopRingBarOverlay::GetXPBarFillRotation() const {
    return glm::angleAxis(-CircleRotation * progressFillAmount * degreesToRadians, Direction::forward);
}

Vector3 TopRingBarOverlay::GetXPBarFillEdge(Quaternion rotation) const {
    return m_xpProgressPosition + rotation * Direction::up * m_xpRadius;
}

Vector3 TopRingBarOverlay::GetInventoryBottomWorldPosition() const {
    return m_inventoryRect->GetObject().ToWorld({0, m_inventoryRect->GetRect().y, 0});
}

void TopRingBarOverlay::StartParticleCallback(RewardParticleType, float) {
    if (MenuStack::GetCurrentPageEnum() != MenuEnums::menu_builder) return;
    m_allowAnimationAtNextShow = true;
    ++m_particlesAnimatedCounter;
}

void TopRingBarOverlay::TargetParticleCallback(RewardParticleType type, float duration) {
    if (!IsShowing()) return;
    if (type == RewardParticleType::XP) RestartXP(duration);
    else RestartRings(type == RewardParticleType::GoldRing, duration);
}

void TopRingBarOverlay::FollowRings(bool isGold) {
    const int old = (isGold ? m_gold : m_stars).old, now = Wallet(isGold);
    const RewardParticleType icons = isGold ? RewardParticleType::GoldRing : RewardParticleType::Prismor;
    if (now != old && !RewardParticleSystem::AnimatingParticle(icons))
        RestartRings(isGold, m_maxTimeBetweenRingCountUp * (float(now) - float(old)));
}

void TopRingBarOverlay::RestartRings(bool isGold, float duration) {
    Count& count = isGold ? m_gold : m_stars;
    StopRoutine(count.routine);
    const int start = std::exchange(count.old, Wallet(isGold));
    count.routine = StartRoutine(CountUpRings(start, count.old, std::min(duration, m_maxRingCountUpDuration), isGold));
}

Routine TopRingBarOverlay::CountUpRings(int start, int end, float duration, bool isGold) {
    const Finally counted([this] { FinishFlight(); });
    std::string& text = isGold ? numGoldRings : numPrismors;
    if (start < end) {
        const float spacing = std::max(duration / (float(end) - float(start)),
                                       isGold ? m_minTimeBetweenAudioRingTicks : m_minTimeBetweenAudioPrismorTicks);
        float sinceTick = spacing;
        for (float timer = 0; timer < duration;) {
            timer += Clock::FrameTime();
            text = LanguageUtils::FormatNumber(ValueOnTheWay(start, end, timer, duration));
            sinceTick += Clock::FrameTime();
            if (sinceTick > spacing) {
                Audio::PlayClip(isGold ? m_audioRingsTick : m_audioPrismorTick, /*loop=*/false);
                sinceTick = 0;
            }
            co_await NextFrame();
        }
    }
    text = LanguageUtils::FormatNumber(end);
}

void TopRingBarOverlay::ShowRingsAtOnce(bool isGold) {
    Count& count = isGold ? m_gold : m_stars;
    StopRoutine(count.routine);
    count.old = Wallet(isGold);
    (isGold ? numGoldRings : numPrismors) = LanguageUtils::FormatNumber(count.old);
}

void TopRingBarOverlay::Event_OnRingsAwarded(const RingStorage::RingsParams& award) {
    if (award.amount < 1) ShowRingsAtOnce(true);
}

void TopRingBarOverlay::Event_OnStarRingsAwarded(const RingStorage::RingsParams& award) {
    if (award.amount < 1) ShowRingsAtOnce(false);
}

void TopRingBarOverlay::RestartXP(float duration) {
    StopRoutine(m_xp.routine);
    const int start = std::exchange(m_xp.old, XpSystem::XpAmount());
    m_xp.routine = StartRoutine(CountUpXP(start, m_xp.old, std::min(duration, m_maxXPCountUpDuration)));
}

Routine TopRingBarOverlay::CountUpXP(int start, int end, float duration) {
    const Finally counted([this] { FinishFlight(); });
    int level = XpSystem::GetLevelFromXPAmount(start);
    for (float timer = 0; start < end && timer < duration; co_await NextFrame()) {
        if (DialogStack::IsDialogShown()) continue;
        const int amount = ValueOnTheWay(start, end, timer + Clock::FrameTime(), duration);
        if (const int reached = XpSystem::GetLevelFromXPAmount(amount); reached != level) {
            // For one frame, show the old level as complete (for example "100/100").
            progressSummary = XpSystem::GetProgressStringForLevelAndXP(level, amount);
            level = reached;
            m_isLevelingUp = false;
            continue;
        }
        timer += Clock::FrameTime();
        ShowXPOnTheWay(amount, level);
    }
    m_isLevelingUp = false;
    ShowXPAtOnce();
}

void TopRingBarOverlay::ShowXPOnTheWay(int amount, int level) {
    numXP = LanguageUtils::FormatNumber(amount);
    multiplier = level;
    progressSummary = XpSystem::GetProgressStringForLevelAndXP(level, amount);
    progressFillAmount = XpSystem::GetProgressForLevel(amount, level);

    const Quaternion rotation = GetXPBarFillRotation();
    m_xpBarFizzleParticles->GetObject().SetPose(GetXPBarFillEdge(rotation), rotation);
    m_xpBarFizzleParticles->Emit(m_xpBarFizzleDensity);
}

void TopRingBarOverlay::ShowXPAtOnce() {
    StopRoutine(m_xp.routine);
    m_xp.old = XpSystem::XpAmount();
    numXP = LanguageUtils::FormatNumber(m_xp.old);
    multiplier = XpSystem::GetCurrentLevel();
    progressSummary = XpSystem::GetProgressString();
    const float progress = XpSystem::GetProgress();
    progressFillAmount = progress > smallestFloat ? std::max(progress, leastVisibleFill) : 0;
    UpdateXpParticleTarget();

    tooltipShowMax = XpSystem::AtMaxLevel();
    tooltipShowNormal = !tooltipShowMax;
    const XpSystem::XpLevelMetaData* next = XpSystem::GetNextLevelMetaData();
    if (!next) return;
    xpAwardAmount = LanguageUtils::FormatNumber(next->rewardAmount);
    xpAwardSprite = next->rewardType == XpSystem::RewardType::Prismors ? m_korvexSprite : m_goldRingSprite;
}

void TopRingBarOverlay::SetOptionsButton(MenuEnums page) {
    m_optionsButton->SetActive(page == MenuEnums::menu_main && TutorialProgress::IsTutorialFinished());
}

void TopRingBarOverlay::Trigger_GoToRingStore() {
    if (m_storeButtonsEnabled) MenuStack::MoveToPage(MenuEnums::menu_store_rings);
}

void TopRingBarOverlay::Trigger_ShowTooltip() {
    if (m_xpTooltipEnabled) m_toolTip->Activate();
}
