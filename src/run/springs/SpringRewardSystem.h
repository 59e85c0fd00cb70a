#pragma once
#include "common/messages/ResourceName.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/liveevents/effects/EventEffectSpringRewards.h"

enum class CartesianDir : int;
enum class FTUEPhase : int;
enum class SpringType : int;

// Pays the player at springs: banks the held rings, and gives rewards for swiping in the right directions (the dance).
// Also counts the swipes for analytics. Registered as a system.
class SpringRewardSystem : public PlainSystem, public IConditionalLogger {
public:
    struct SpringReward {
        ResourceName rewardType = ResourceName::Any;
        int quantity = 0;
        std::string cardCharacter; // set if the reward is cards
    };

    SpringRewardSystem();
    static SpringRewardSystem& Instance() { return *ProcessManager::GetSystem<SpringRewardSystem>(); }

    // The reward for the most recent correct swipe at a spring. Empty if the swipe brought no reward.
    const std::optional<SpringReward>& LastReward() const { return m_lastReward; }
    // The number of bonus rings that the player got most recently for a dance (series of swipes) without a mistake.
    int StyleBonus() const { return m_styleBonus; }

    // Number of dance moves (swipes) that the player has tried at the current spring. -1 if there is no dance.
    int DanceMovesAttempted() const { return m_danceMovesAttempted; }
    int DanceMovesCompleted() const { return m_danceMovesCompleted; }
    // False while the number of dance moves may still change.
    bool DanceMoveDataValid() const { return m_danceMoveDataValid; }
    void ResetDanceStats();

private:
    using QuantityType = EventEffectSpringRewards::RewardQuantityType;

    static std::optional<SpringReward> DrawReward();
    static ResourceName GetNextRewardType(const EventEffectSpringRewards& effect);
    static int GetRewardQuantity(const EventEffectSpringRewards& effect, QuantityType type);
    void InitialiseSystem();
    void ShutdownSystem();
    static void BankRings();
    void Pay(const SpringReward& reward);
    void SendPostRunAnalytics();

    void Event_OnSpringStart(SpringType);
    void Event_OnSingleSpringGestureSuccess(CartesianDir);
    void Event_SpringGestureSuccess();
    void Event_SpringGestureFailure() { ++m_danceMovesAttempted; }
    void Event_OnSpringDescent(float /*seconds*/) { m_danceMoveDataValid = true; }
    void Event_FTUEPhaseCompleted(FTUEPhase phase);
    void Event_RunEnded();

    std::optional<SpringReward> m_lastReward;
    int m_styleBonus = 0;
    // The rewards of this run, added up for each resource. Character cards are added up for each character.
    std::vector<SpringReward> m_runSpringRewards;
    int m_danceMovesAttempted = 0, m_danceMovesCompleted = 0;
    bool m_danceMoveDataValid = true, m_inPostTutorialRun = false;
};
