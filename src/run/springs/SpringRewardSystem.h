#pragma once
#include "common/messages/Enumerations.h"
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ProcessManager.h"
#include "progress/liveevents/effects/EventEffectSpringRewards.h"

enum class CartesianDir : int;
enum class FTUEPhase : int;
enum class SpringType : int;

// What a spring pays. It banks the held rings; then its dance brings, during a live event, a small reward for each
// right swipe, and always rings for a dance without a fault. The swipes are also counted for the analytics. A system of
// the application.
class SpringRewardSystem : public PlainSystem, public IConditionalLogger {
public:
    struct SpringReward {
        ResourceName rewardType = ResourceName::Any;
        int quantity = 0;
        std::string cardCharacter; // of cards
    };

    SpringRewardSystem();
    static SpringRewardSystem& Instance() { return *ProcessManager::GetSystem<SpringRewardSystem>(); }

    // What the last right swipe has brought, if anything.
    const std::optional<SpringReward>& LastReward() const { return m_lastReward; }
    // The rings of the last dance without a fault.
    int StyleBonus() const { return m_styleBonus; }

    // Of the present spring; -1 outside one that is counted. They are not final until the runner descends.
    int DanceMovesAttempted() const { return m_danceMovesAttempted; }
    int DanceMovesCompleted() const { return m_danceMovesCompleted; }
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
    std::vector<SpringReward> m_runSpringRewards; // the run's totals, by resource and character
    int m_danceMovesAttempted = 0, m_danceMovesCompleted = 0;
    bool m_danceMoveDataValid = true, m_inPostTutorialRun = false;
};
