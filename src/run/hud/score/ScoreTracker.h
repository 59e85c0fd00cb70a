#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/enemies/Enemy.h"
#include "run/track/objects/SpringTV.h"

class ActiveProperties;

// Keeps the score of a run and the best one: points for the way, for the time on a spring and for what the runner
// destroys. One for the whole game; lives in the global scene.
// Stand-in: the player's level does not multiply; bosses, golden enemies and all boosters but the streak's pay nothing.
class ScoreTracker : public MonoSingleton<ScoreTracker> {
public:
    static constexpr std::string_view HighestScoreSavedProperty = "Highest Score";

    ENUMERATION(ScoreNotify, None, Normal, EnemyComboBonus, RingStreakBonus, SpringBonus, GoldenEnemyBonus)
    // What "OnScoreIncreased" carries.
    struct ScoreParams {
        int additionalScore = 0;
        ScoreNotify notify = ScoreNotify::None;
    };

    static std::int64_t CurrentScore() { return Instance()->m_currentScore; }
    static std::int64_t HighScore() { return NotNull() ? Instance()->m_highestScore : 0; }
    // This run has passed an earlier one's best score.
    static bool HighScoreAchieved() { return Instance()->m_highScoreAchieved; }
    static int CurrentMultiplier();

    void AddToScore(int points, ScoreNotify notify);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    int PointsFor(Enemy::Kill kill) const;

    void Event_OnNewGameStarted();
    void Event_OnGameFinished() { m_highestScore = std::max(m_highestScore, m_currentScore); }
    void Event_OnEnemyKilled(const Enemy&, Enemy::Kill kill);
    void Event_OnObjectKilled() { AddToScore(m_pointsPerObjectKill * CurrentMultiplier(), ScoreNotify::Normal); }
    void Event_OnRingStreakCompleted(int /*length*/, float /*first*/, float /*last*/);
    void Event_OnSpringStart(SpringTV::Type) { m_autoScore = true; }
    void Event_OnSpringEnd() { m_autoScore = false; }
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    // Authored
    int m_pointsPerRollingKill = 100, m_pointsPerHomingKill = 100, m_pointsPerDivingKill = 250;
    int m_pointsPerObjectKill = 100, m_maxKillCombo = 5;
    float m_pointsPerMeter = 1, m_automaticPointsPerSecond = 20;

    std::int64_t m_currentScore = 0, m_highestScore = 0;
    float m_previousDistance = 0, m_unpaidPoints = 0;
    bool m_autoScore = false, m_highScoreAchieved = false;

    DESCRIBE(ScoreTracker, MonoSingleton<ScoreTracker>, m_pointsPerRollingKill, m_pointsPerHomingKill,
             m_pointsPerDivingKill, m_pointsPerObjectKill, m_maxKillCombo, m_pointsPerMeter, m_automaticPointsPerSecond)
};
