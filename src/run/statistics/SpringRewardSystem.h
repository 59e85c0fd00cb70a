#pragma once
#include "common/messages/Enumerations.h"
#include "core/systems/ProcessManager.h"
#include "progress/liveevents/effects/EventEffectSpringRewards.h"

enum class CartesianDir : int;
enum class FTUEPhase : int;
enum class SpringType : int;

// Draws and pays the small rewards that a live event gives for the swipes of a spring's dance, and counts those swipes
// for the analytics. A system of the application.
class SpringRewardSystem : public PlainSystem {
public:
    struct SpringReward {
        ResourceName rewardType = ResourceName::Any;
        int quantity = 0;
        std::string cardCharacter; // of cards
    };

    SpringRewardSystem();
    static SpringRewardSystem& Instance() { return *ProcessManager::GetSystem<SpringRewardSystem>(); }

    bool SpringRewardsEnabled() const { return Effect(); }
    // None if the draw brings nothing. It is paid by the next operation, once.
    std::optional<SpringReward> GenerateNextReward();
    void AwardGeneratedReward();

    // Of the present spring; -1 outside one that is counted. They are not final until the runner descends.
    int DanceMovesAttempted() const { return m_danceMovesAttempted; }
    int DanceMovesCompleted() const { return m_danceMovesCompleted; }
    bool DanceMoveDataValid() const { return m_danceMoveDataValid; }
    void ResetDanceStats();

private:
    using QuantityType = EventEffectSpringRewards::RewardQuantityType;

    static const EventEffectSpringRewards* Effect();
    static ResourceName GetNextRewardType(const EventEffectSpringRewards& effect);
    static int GetRewardQuantity(const EventEffectSpringRewards& effect, QuantityType type);
    void InitialiseSystem();
    void ShutdownSystem();
    void SendPostRunAnalytics();

    void Event_OnSpringStart(SpringType);
    void Event_OnSingleSpringGestureSuccess(CartesianDir);
    void Event_SpringGestureFailure() { ++m_danceMovesAttempted; }
    void Event_OnSpringDescent(float /*seconds*/) { m_danceMoveDataValid = true; }
    void Event_FTUEPhaseCompleted(FTUEPhase phase);
    void Event_RunEnded();

    std::optional<SpringReward> m_cachedSpringReward;
    std::vector<SpringReward> m_runSpringRewards; // the run's totals, by resource and character
    int m_danceMovesAttempted = 0, m_danceMovesCompleted = 0;
    bool m_danceMoveDataValid = true, m_inPostTutorialRun = false;
};
