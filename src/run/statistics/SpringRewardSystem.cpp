#include "run/statistics/SpringRewardSystem.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/liveevents/EventManager.h"
#include "progress/store/StoreReason.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "run/track/pacing/Difficulty.h"
#include "services/analytics/GameAnalyticsCollector.h"

namespace {
constexpr const char* reason = StoreReason::SpringReward;

void Grant(const SpringRewardSystem::SpringReward& reward) {
    const auto rings = [&](const char* storeID) {
        return RingStorage::RingsParams{reward.quantity, reason, storeID, /*sendAnalytics=*/false};
    };
    switch (reward.rewardType) {
    case ResourceName::GoldRings: return EventDispatch::GenerateEvent("OnRingsAwarded", rings("SpringReward_Ring"));
    case ResourceName::Prismors:
        return EventDispatch::GenerateEvent("OnStarRingsAwarded", rings("SpringReward_Korvex"));
    case ResourceName::Gems:
        return GemStorage::Instance()->AwardGems(reward.quantity, reason, "SpringReward_Gem", /*sendAnalytics=*/false);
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
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnSpringStart", &SpringRewardSystem::Event_OnSpringStart);
    listen("OnSingleSpringGestureSuccess", &SpringRewardSystem::Event_OnSingleSpringGestureSuccess);
    listen("SpringGestureFailure", &SpringRewardSystem::Event_SpringGestureFailure);
    listen("OnSpringDescent", &SpringRewardSystem::Event_OnSpringDescent);
    listen("OnSpringEnd", &SpringRewardSystem::ResetDanceStats);
    listen("OnBossBattleEnd", &SpringRewardSystem::ResetDanceStats);
    listen("FTUEPhaseCompleted", &SpringRewardSystem::Event_FTUEPhaseCompleted);
    listen("OnGameFinished", &SpringRewardSystem::Event_RunEnded);
    listen("RunCancelled", &SpringRewardSystem::Event_RunEnded);
}

void SpringRewardSystem::ShutdownSystem() { EventDispatch::UnregisterAllInterest(this); }

const EventEffectSpringRewards* SpringRewardSystem::Effect() {
    return EventManager::GetEffectOfType<EventEffectSpringRewards>();
}

std::optional<SpringRewardSystem::SpringReward> SpringRewardSystem::GenerateNextReward() {
    m_cachedSpringReward.reset();
    const EventEffectSpringRewards* effect = Effect();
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
    return m_cachedSpringReward = reward;
}

// Any stands for nothing.
ResourceName SpringRewardSystem::GetNextRewardType(const EventEffectSpringRewards& effect) {
    float rest = Random::Range(0.0f, float(effect.TotalRewardWeighting()));
    for (const auto& [resource, weight] : effect.ResourceWeightingSettings()) {
        rest -= float(weight);
        if (weight > 0 && rest <= 0) return resource;
    }
    return ResourceName::Any;
}

// The first spring of a run has raised the difficulty to 2 before its dance begins.
int SpringRewardSystem::GetRewardQuantity(const EventEffectSpringRewards& effect, QuantityType type) {
    const auto& [rounding, ranges] = effect.AmountsOf(type);
    if (ranges.empty() || rounding <= 0) return 0;

    const int index = std::clamp(int(Difficulty::GetCurrentDifficultyLevel()) - 2, 0, int(ranges.size()) - 1);
    const auto [least, most] = ranges[index];
    const std::int64_t drawn = Random::Range(least, std::max(least, most)), step = rounding;
    return int(std::clamp<std::int64_t>((drawn + step / 2) / step * step, 0, INT32_MAX));
}

void SpringRewardSystem::AwardGeneratedReward() {
    if (!m_cachedSpringReward || m_cachedSpringReward->quantity == 0) return;
    const SpringReward reward = *std::exchange(m_cachedSpringReward, {});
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
    if (!FTUEManager::AllowNormalGameplay() || m_inPostTutorialRun) return ResetDanceStats();
    m_danceMoveDataValid = false;
    m_danceMovesAttempted = m_danceMovesCompleted = 0;
}

void SpringRewardSystem::Event_OnSingleSpringGestureSuccess(CartesianDir) {
    ++m_danceMovesAttempted;
    ++m_danceMovesCompleted;
}

void SpringRewardSystem::Event_FTUEPhaseCompleted(FTUEPhase phase) {
    if (phase == FTUEPhase::FirstPostTutorialRun) m_inPostTutorialRun = true;
}

void SpringRewardSystem::Event_RunEnded() {
    SendPostRunAnalytics();
    m_inPostTutorialRun = false;
    ResetDanceStats();
}
