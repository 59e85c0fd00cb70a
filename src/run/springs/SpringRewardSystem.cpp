#include "run/springs/SpringRewardSystem.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/liveevents/EventManager.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreReason.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/rings/RingPickupMonitor.h"
#include "run/track/pacing/Difficulty.h"
#include "services/analytics/GameAnalyticsCollector.h"

namespace {

const LogCategory<SpringRewardSystem> logCategory;

constexpr const char* reason = StoreReason::SpringReward;

void Grant(const SpringRewardSystem::SpringReward& reward) {
    // Don't report each reward. SendPostRunAnalytics reports the totals after the run.
    constexpr bool sendAnalytics = false;
    switch (reward.rewardType) {
    case ResourceName::GoldRings:
        return RingStorage::AwardRings(reward.quantity, reason, "SpringReward_Ring", sendAnalytics);
    case ResourceName::Prismors:
        return RingStorage::AwardStarRings(reward.quantity, reason, "SpringReward_Korvex", sendAnalytics);
    case ResourceName::Gems: return GemStorage::AwardGems(reward.quantity, reason, "SpringReward_Gem", sendAnalytics);
    default:
        CharacterCardSystem::Instance().AddCardsToPlayerInventory(reward.cardCharacter, reward.quantity, reason,
                                                                  /*suppressSave=*/false);
    }
}

int BalanceOf(ResourceName currency) {
    if (currency == ResourceName::Gems) return GemStorage::TotalCount();
    return currency == ResourceName::GoldRings ? RingStorage::TotalBankedRings() : RingStorage::TotalStarRings();
}
}

SpringRewardSystem::SpringRewardSystem() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise,
                                      Bind<&SpringRewardSystem::InitialiseSystem>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&SpringRewardSystem::ShutdownSystem>(this));
}

void SpringRewardSystem::InitialiseSystem() {
    using enum EventDispatch::Priority;
    const auto listen = [this](EventName name, auto handler, EventDispatch::Priority priority = Normal) {
        EventDispatch::RegisterInterest(name, this, handler, priority);
    };
    // Low priority: the HUD must hide the boost meter before this handler starts the banking animation.
    listen("OnSpringStart", &SpringRewardSystem::Event_OnSpringStart, Low);
    // High priority, so that the reward is paid before the HUD shows it.
    listen("OnSingleSpringGestureSuccess", &SpringRewardSystem::Event_OnSingleSpringGestureSuccess, High);
    listen("SpringGestureSuccess", &SpringRewardSystem::Event_SpringGestureSuccess, High);
    listen("SpringGestureFailure", &SpringRewardSystem::Event_SpringGestureFailure);
    listen("OnSpringDescent", &SpringRewardSystem::Event_OnSpringDescent);
    listen("OnSpringEnd", &SpringRewardSystem::ResetDanceStats);
    listen("OnBossBattleEnd", &SpringRewardSystem::ResetDanceStats);
    listen("FTUEPhaseCompleted", &SpringRewardSystem::Event_FTUEPhaseCompleted);
    listen("OnGameFinished", &SpringRewardSystem::Event_RunEnded);
    listen("RunCancelled", &SpringRewardSystem::Event_RunEnded);
}

void SpringRewardSystem::ShutdownSystem() { EventDispatch::UnregisterAllInterest(this); }

// Called for each successful swipe while a spring carries the runner through the air. Returns a random reward, or
// nothing.
std::optional<SpringRewardSystem::SpringReward> SpringRewardSystem::DrawReward() {
    const auto* effect = EventManager::GetEffectOfType<EventEffectSpringRewards>();
    if (!effect) return {};
    SpringReward reward{.rewardType = GetNextRewardType(*effect)};
    if (reward.rewardType == ResourceName::Any) return {};

    QuantityType type = EventEffectSpringRewards::GetRewardQuantityType(reward.rewardType);
    CharacterCardSystem& cards = CharacterCardSystem::Instance();
    if (reward.rewardType == ResourceName::Card) {
        if (cards.DailyCardSpawnLimitReached()) return {};
        reward.cardCharacter = cards.GetNextSpringRewardCard();
        if (reward.cardCharacter.empty()) return {};
        type = EventEffectSpringRewards::GetCardRewardQuantityType(cards.GetCharacterRarity(reward.cardCharacter));
    }
    reward.quantity = GetRewardQuantity(*effect, type);
    return reward.quantity > 0 ? std::optional(reward) : std::nullopt;
}

// Chooses the type of a reward at random. ResourceName::Any means that there is no reward.
ResourceName SpringRewardSystem::GetNextRewardType(const EventEffectSpringRewards& effect) {
    float rest = Random::Range(0.0f, float(effect.TotalRewardWeighting()));
    for (const auto& [resource, weight] : effect.ResourceWeightingSettings()) {
        rest -= float(weight);
        if (rest <= 0) return resource;
    }
    return ResourceName::Any;
}

// Returns a random amount from the range for the current difficulty.
int SpringRewardSystem::GetRewardQuantity(const EventEffectSpringRewards& effect, QuantityType type) {
    const auto& [rounding, ranges] = effect.AmountsOf(type);
    if (ranges.empty() || rounding <= 0) return 0;

    // The first range is for difficulty 2, which is the difficulty after the first spring.
    const int index = std::clamp(int(Difficulty::GetCurrentDifficultyLevel()) - 2, 0, int(ranges.size()) - 1);
    const auto [least, most] = ranges[index];
    const std::int64_t drawn = Random::Range(least, std::max(least, most)), step = rounding;
    return int(std::clamp<std::int64_t>((drawn + step / 2) / step * step, 0, INT32_MAX));
}

void SpringRewardSystem::Pay(const SpringReward& reward) {
    ConditionalLog("{} {}", reward.quantity, NameOf(reward.rewardType));
    Grant(reward);
    const auto total = std::ranges::find_if(m_runSpringRewards, [&](const SpringReward& earlier) {
        return earlier.rewardType == reward.rewardType && earlier.cardCharacter == reward.cardCharacter;
    });
    if (total == m_runSpringRewards.end()) m_runSpringRewards.push_back(reward);
    else total->quantity += reward.quantity;
}

void SpringRewardSystem::SendPostRunAnalytics() {
    CharacterCardSystem& cards = CharacterCardSystem::Instance();
    for (const auto& [resource, quantity, character] : m_runSpringRewards) {
        if (resource != ResourceName::Card)
            GameAnalyticsCollector::ResourceGivenEvent(resource, "Currency", reason, "", BalanceOf(resource), quantity);
        else
            GameAnalyticsCollector::ResourceGivenEvent(
                resource, "Cards", reason, "", cards.GetNumberOfCardsInPlayerInventory(character), quantity,
                NameOf(cards.GetCharacterRarity(character)), character + "_Cards");
    }
    m_runSpringRewards.clear();
}

void SpringRewardSystem::ResetDanceStats() {
    m_danceMoveDataValid = true;
    m_danceMovesAttempted = m_danceMovesCompleted = -1;
}

void SpringRewardSystem::Event_OnSpringStart(SpringType) {
    BankRings();
    if (!FTUEManager::AllowNormalGameplay() || m_inPostTutorialRun) return ResetDanceStats();
    m_danceMoveDataValid = false;
    m_danceMovesAttempted = m_danceMovesCompleted = 0;
}

// Banks the held rings, so that the player can no longer lose them. Doesn't do this in the tutorial and in a boss
// battle.
void SpringRewardSystem::BankRings() {
    if (TutorialProgress::IsTutorialEnabled()) return EventDispatch::GenerateEvent("TutorialOnBankingStarted");
    if (BossBattleSystem::IsEnabled()) return;
    EventDispatch::GenerateEvent("OnBankingStarted");
    EventDispatch::GenerateEvent("OnRingBankRequest");
    EventDispatch::GenerateEvent("OnRingsBanking");
}

void SpringRewardSystem::Event_OnSingleSpringGestureSuccess(CartesianDir) {
    ++m_danceMovesAttempted;
    ++m_danceMovesCompleted;
    m_lastReward = DrawReward();
    if (m_lastReward) Pay(*m_lastReward);
}

void SpringRewardSystem::Event_SpringGestureSuccess() {
    m_styleBonus = PowerUpsInventory::GetRingsForRingsPickup();
    RingPickupMonitor::Instance()->PickupRings(m_styleBonus, /*fromPickup=*/false);
}

void SpringRewardSystem::Event_FTUEPhaseCompleted(FTUEPhase phase) {
    if (phase == FTUEPhase::FirstPostTutorialRun) m_inPostTutorialRun = true;
}

void SpringRewardSystem::Event_RunEnded() {
    SendPostRunAnalytics();
    m_inPostTutorialRun = false;
    ResetDanceStats();
}
