#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include "run/enemies/Enemy.h"
#include "run/track/generation/TrackGenerator.h"

class ActiveProperties;

// Counts the score of a run, and remembers the best score. Most points are multiplied by the player's level. Lives in
// the global scene.
class ScoreTracker : public MonoSingleton<ScoreTracker>, public IConditionalLogger {
public:
    static constexpr std::string_view HighestScoreSavedProperty = "Highest Score";

    ENUMERATION(ScoreNotify, None, Normal, EnemyComboBonus, RingStreakBonus, SpringBonus, GoldenEnemyBonus)
    // The names of the icons for the bonuses, indexed by ScoreNotify.
    static constexpr std::string_view ScoreNotifyIcons[] = {"",
                                                            "",
                                                            "icon-booster-enemycombo",
                                                            "icon-booster-ringstreak",
                                                            "icon-booster-springbonus",
                                                            "icon-booster-aurmek"};
    FLAG_ENUMERATION(ScoreCategory, None = 0, Enemy = 1, Combo = 2, Distance = 4, Streak = 8, All = 15)
    // The argument of the event "OnScoreIncreased".
    struct ScoreParams {
        int additionalScore = 0;
        ScoreNotify notify = ScoreNotify::None;
        bool fromBoss = false;
    };
    // For developers: how often a booster has given points in this run, and the sum of these points.
    struct Tally {
        int times = 0;
        std::int64_t score = 0;
    };

    static std::int64_t CurrentScore() { return NotNull() ? Instance()->m_run.score : 0; }
    static std::int64_t LastReviveScore() { return Instance()->m_run.lastReviveScore; }
    // The points from the score booster. 0 until the end of the run.
    static std::int64_t CurrentBoosterBonusScore() { return Instance()->m_run.boosterBonusScore; }
    static std::int64_t HighScore() { return NotNull() ? Instance()->m_highestScore : 0; }
    static std::int64_t PreviousHighScore() { return Instance()->m_previousHighScore; }
    // Always false if there is no earlier high score.
    static bool HighScoreAchieved() { return Instance()->m_run.highScore; }
    static bool LastBossBattleWon() { return Instance()->m_lastBossDefeated; }
    static Tally BoosterTally(ScoreNotify bonus) { return Instance()->m_run.tallies.at(int(bonus)); }
    static void ResetBoosterDebugScores() { Instance()->m_run.tallies = {}; }

    static int BaseMultiplier(); // equal to the player's level
    static void SetBaseMultiplier(std::uint32_t multiplier) {
        DebugSetBaseMultiplier(multiplier);
        BaseMultiplier();
    }
    // Changes the result of BaseMultiplierInt(), until BaseMultiplier() sets the multiplier to the player's level
    // again.
    static void DebugSetBaseMultiplier(std::uint32_t multiplier) { Instance()->m_baseMultiplier = multiplier; }
    static int BaseMultiplierInt();
    static int NextMultiplier() { return BaseMultiplier() + 1; }
    static int MaxMultiplier();
    static bool IsAtMaxMultiplier() { return BaseMultiplier() >= MaxMultiplier(); }
    // Equal to the player's level at the start of the run.
    static int RunMultiplier() { return Instance()->m_run.baseMultiplier; }
    static int EventBonusMultiplier() { return Instance()->m_eventBonusMultiplier; }
    static int VriskMultiplier() { return Instance()->m_run.pickupMultiplier; }
    static int CurrentMultiplier() { return Instance()->m_run.multiplier; }
    int GetMultiplier(ScoreCategory category) const;

    void AddToScore(int points, ScoreNotify notify, bool fromBoss = false);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Run {
        std::int64_t score = 0, lastReviveScore = 0, boosterBonusScore = 0;
        int baseMultiplier = 1, pickupMultiplier = 1, multiplier = 1;
        bool highScore = false, autoScore = false;
        float previousDistance = 0,       // metres covered until the previous frame
            accumulatedDistance = 0,      // metres for which no points have been given yet
            accumulatedDistanceScore = 0, // points for the distance, not yet added to the score
            autoScoreCount = 0;           // points for the time on a spring, not yet added to the score
        std::array<Tally, int(ScoreNotify::GoldenEnemyBonus) + 1> tallies;
    };

    void UpdateMultiplier();
    void SetPickupMultiplier(int multiplier);
    void ScoreDistance(float distance);
    void ScoreTimeOnSpring();
    int ComboFactor() const;
    int BasePointsFor(Enemy::Kill kill) const;
    std::optional<int> PayComboBonus(int points, int combo, bool fromBoss);

    void Event_OnNewGameAboutToStart() { m_run = {}; }
    void Event_OnNewGameStarted();
    void Event_OnContinueGameOk(bool /*freeRevive*/) { m_run.lastReviveScore = m_run.score; }
    void Event_OnGameFinished();
    void Event_OnEnemyKilled(const Enemy& enemy, Enemy::Kill kill);
    void Event_OnObjectKilled();
    void Event_OnBossBattleStart() { m_lastBossDefeated = false; }
    void Event_OnBossHit(int hitScore, float successRate);
    void Event_OnBossBeat(int score);
    void Event_OnRingStreakCompleted(int /*length*/, float /*first*/, float /*last*/);
    void Event_OnSpringStart(SpringType);
    void Event_OnSpringEnd() { m_run.autoScore = false; }
    void Event_OnX2PickupActivated() { SetPickupMultiplier(2); }
    void Event_OnX2PickupDeactivated() { SetPickupMultiplier(1); }
    void Event_HeadStartActivated(bool super);
    void Event_HeadStartFinished();
    void Event_RequestNewTrackMidGame(const TrackGenerator::MidGameNewTrackRequest&) { UpdateMultiplier(); }
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    int m_pointsPerRollingKill = 100, m_pointsPerHomingKill = 100, m_pointsPerDivingKill = 250;
    int m_pointsPerObjectKill = 100, m_maxKillCombo = 5;
    float m_pointsPerMeter = 1, m_automaticPointsPerSecond = 20;
    ScoreCategory m_multiplierEffects = ScoreCategory::All;

    Run m_run;
    std::uint32_t m_baseMultiplier = 1;
    int m_eventBonusMultiplier = 0; // no live event gives this bonus yet
    std::int64_t m_highestScore = 0, m_previousHighScore = 0;
    bool m_lastBossDefeated = false;

    DESCRIBE(ScoreTracker, MonoSingleton<ScoreTracker>, m_pointsPerRollingKill, m_pointsPerHomingKill,
             m_pointsPerDivingKill, m_pointsPerObjectKill, m_maxKillCombo, m_pointsPerMeter, m_automaticPointsPerSecond,
             m_multiplierEffects)
};
