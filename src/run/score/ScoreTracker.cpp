#include "run/score/ScoreTracker.h"
#include "common/AppModes.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "progress/levels/XpSystem.h"
#include "progress/stats/CharacterCounters.h"
#include "progress/stats/PlayerStats.h"
#include "progress/stats/StatListener.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/Boosters.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/score/ComboTracker.h"
#include "services/social/Leaderboards.h"

REGISTER_TYPE(ScoreTracker);

namespace {

using enum PlayerStats::StatNames;
using enum PlayerStats::LongStatNames;

const LogCategory<ScoreTracker> logCategory;

constexpr int leastComboForBonus = 3;

int Scaled(std::int64_t points, float factor) { return TruncateToInt(float(points) * factor); }

// Returns the integer part of `carry`, and leaves the fraction in `carry`.
int TakeWhole(float& carry) {
    const int whole = FloorToInt(carry);
    carry -= float(whole);
    return whole;
}

}

void ScoreTracker::OnStart() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnNewGameAboutToStart", &ScoreTracker::Event_OnNewGameAboutToStart);
    listen("OnNewGameStarted", &ScoreTracker::Event_OnNewGameStarted);
    listen("OnContinueGameOk", &ScoreTracker::Event_OnContinueGameOk);
    listen("OnGameFinished", &ScoreTracker::Event_OnGameFinished);
    listen("OnEnemyKilled", &ScoreTracker::Event_OnEnemyKilled);
    listen("OnObjectKilled", &ScoreTracker::Event_OnObjectKilled);
    listen("OnBossBattleStart", &ScoreTracker::Event_OnBossBattleStart);
    listen("OnBossHit", &ScoreTracker::Event_OnBossHit);
    listen("OnBossBeat", &ScoreTracker::Event_OnBossBeat);
    listen("OnRingStreakCompleted", &ScoreTracker::Event_OnRingStreakCompleted);
    listen("OnSpringStart", &ScoreTracker::Event_OnSpringStart);
    listen("OnSpringEnd", &ScoreTracker::Event_OnSpringEnd);
    listen("OnX2PickupActivated", &ScoreTracker::Event_OnX2PickupActivated);
    listen("OnX2PickupDeactivated", &ScoreTracker::Event_OnX2PickupDeactivated);
    listen("HeadStartActivated", &ScoreTracker::Event_HeadStartActivated);
    listen("HeadStartFinished", &ScoreTracker::Event_HeadStartFinished);
    listen("RequestNewTrackMidGame", &ScoreTracker::Event_RequestNewTrackMidGame);
    listen("UpdateTrackMultiplier", &ScoreTracker::UpdateMultiplier);
    listen("OnGameDataSaveRequest", &ScoreTracker::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterInterest(this, &ScoreTracker::Event_OnGameDataLoaded);
}

void ScoreTracker::AddToScore(int points, ScoreNotify notify, bool fromBoss) {
    m_run.score += points;
    if (m_highestScore != 0 && m_run.score > m_highestScore) m_run.highScore = true;
    if (notify != ScoreNotify::None)
        EventDispatch::GenerateEvent("OnScoreIncreased", ScoreParams{points, notify, fromBoss});
    if (notify > ScoreNotify::Normal) {
        ++m_run.tallies[int(notify)].times;
        m_run.tallies[int(notify)].score += points;
    }
    StatListener::InvokeStat(StatListener::StatType::ScorePoints, points);
}

int ScoreTracker::MaxMultiplier() { return XpSystem::GetMaxLevel(); }

int ScoreTracker::BaseMultiplier() {
    const int level = Clamp(XpSystem::GetCurrentLevel(), 1, MaxMultiplier());
    DebugSetBaseMultiplier(level);
    return level;
}

int ScoreTracker::BaseMultiplierInt() {
    const std::uint32_t multiplier = Instance()->m_baseMultiplier;
    if (std::in_range<int>(multiplier)) return int(multiplier);
    QVOutput::LogError("ScoreTracker.BaseMultiplier {} has thrown an overflow exception when converting it from UInt32 "
                       "to Int32. The value returned will be the int.MaxValue {} but this might cause issues if not "
                       "expected!",
                       multiplier, INT32_MAX);
    QVOutput::LogError("Value was too large for an Int32. Source: ScoreTracker.BaseMultiplierInt");
    return INT32_MAX;
}

int ScoreTracker::GetMultiplier(ScoreCategory category) const {
    return (m_multiplierEffects & category) == category ? m_run.multiplier : 1;
}

void ScoreTracker::UpdateMultiplier() {
    m_eventBonusMultiplier = 0;
    const int base = BaseMultiplier();
    m_run.multiplier = base * (m_run.pickupMultiplier + m_eventBonusMultiplier);
    EventDispatch::GenerateEvent("MultiplierUpdate", m_run.multiplier != base);
    PlayerStats::UpdateMultiplier(m_run.multiplier);
}

void ScoreTracker::SetPickupMultiplier(int multiplier) {
    m_run.pickupMultiplier = multiplier;
    UpdateMultiplier();
}

void ScoreTracker::Event_HeadStartActivated(bool super) {
    if (super) UpdateMultiplier();
}

void ScoreTracker::Event_HeadStartFinished() {
    if (HeadstartMonitor::IsSuperHeadstart()) UpdateMultiplier();
}

// Adds points for the distance covered. While a spring carries the runner through the air, adds points for the time
// instead.
void ScoreTracker::OnUpdate() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    // Check IsRacing(), because m_run.autoScore stays true when the player quits a run above a spring.
    if (!runner || !AppModes::IsRacing()) return;
    if (m_run.autoScore) ScoreTimeOnSpring();
    else if (runner->PastStartLine()) ScoreDistance(runner->DistanceTravelled());
}

void ScoreTracker::ScoreDistance(float distance) {
    m_run.accumulatedDistance += distance - m_run.previousDistance;
    m_run.previousDistance = distance;
    if (m_run.accumulatedDistance > 1)
        m_run.accumulatedDistanceScore +=
            float(TakeWhole(m_run.accumulatedDistance) * GetMultiplier(ScoreCategory::Distance)) * m_pointsPerMeter;
    if (m_run.accumulatedDistanceScore > 1) AddToScore(TakeWhole(m_run.accumulatedDistanceScore), ScoreNotify::None);
}

void ScoreTracker::ScoreTimeOnSpring() {
    m_run.autoScoreCount += m_automaticPointsPerSecond * Clock::FrameTime();
    if (m_run.autoScoreCount >= 1)
        AddToScore(TakeWhole(m_run.autoScoreCount) * GetMultiplier(ScoreCategory::Distance), ScoreNotify::None);
}

void ScoreTracker::Event_OnSpringStart(SpringType) {
    if (TutorialProgress::IsTutorialFinished()) m_run.autoScore = true;
    PlayerStats::IncreaseStat(SpringsPassed_Run, 1);
    if (!Boosters::IsBoosterActive(PowerUpType::Booster_SpringBonus)) return;

    PlayerStats::IncreaseStat(BoosterSpringSprings_Total, 1);
    CharacterCounters::Count(CharacterCounters::Deed::EarnSpringBonus);
    const int bonus = PlayerStats::GetStat(SpringsPassed_Run) * Boosters::SpringBonusScore();
    AddToScore(bonus * GetMultiplier(ScoreCategory::Distance), ScoreNotify::SpringBonus);
    EventDispatch::GenerateEvent("OnBoosterActivated", PowerUpType::Booster_SpringBonus);
}

void ScoreTracker::Event_OnRingStreakCompleted(int, float, float) {
    if (!Boosters::IsBoosterActive(PowerUpType::Booster_RingStreakBonus)) return;
    const int bonus = Boosters::RingStreakBonusScore() * GetMultiplier(ScoreCategory::Streak);
    AddToScore(bonus, ScoreNotify::RingStreakBonus);
    EventDispatch::GenerateEvent("OnBoosterActivated", PowerUpType::Booster_RingStreakBonus);
    PlayerStats::IncreaseLongStat(Score_BoosterRingStreaks_Total, bonus);
}

// The ComboTracker has already counted the current kill, so don't add 1.
int ScoreTracker::ComboFactor() const { return std::min(ComboTracker::Current(), m_maxKillCombo); }

int ScoreTracker::BasePointsFor(Enemy::Kill kill) const {
    switch (kill) {
    case Enemy::Kill::Diving: return m_pointsPerDivingKill;
    case Enemy::Kill::Vrisking: return m_pointsPerObjectKill;
    case Enemy::Kill::Homing: return m_pointsPerHomingKill;
    default: return m_pointsPerRollingKill;
    }
}

std::optional<int> ScoreTracker::PayComboBonus(int points, int combo, bool fromBoss) {
    if (combo < leastComboForBonus || !Boosters::IsBoosterActive(PowerUpType::Booster_EnemyComboBonus)) return {};
    EventDispatch::GenerateEvent("OnBoosterActivated", PowerUpType::Booster_EnemyComboBonus);
    const int bonus = Scaled(points, Boosters::EnemyComboScoreMultiplier());
    AddToScore(bonus, ScoreNotify::EnemyComboBonus, fromBoss);
    PlayerStats::IncreaseLongStat(Score_BoosterEnemyCombos_Total, bonus);
    CharacterCounters::Count(CharacterCounters::Deed::EarnComboBonus, bonus);
    return bonus;
}

void ScoreTracker::Event_OnEnemyKilled(const Enemy& enemy, Enemy::Kill kill) {
    if (kill == Enemy::Kill::Other) return;
    const int points = BasePointsFor(kill) * GetMultiplier(ScoreCategory::Enemy);
    const int combo = kill == Enemy::Kill::Diving ? 1 : ComboFactor();
    AddToScore(points * combo, ScoreNotify::Normal);
    PayComboBonus(points * combo, combo, /*fromBoss=*/false);
    if (!enemy.Golden()) return;

    EventDispatch::GenerateEvent("OnBoosterActivated", PowerUpType::Booster_GoldenEnemy);
    AddToScore(Scaled(points, Boosters::GoldenEnemyScoreMultipler()), ScoreNotify::GoldenEnemyBonus);
}

void ScoreTracker::Event_OnObjectKilled() {
    AddToScore(m_pointsPerObjectKill * GetMultiplier(ScoreCategory::Enemy), ScoreNotify::Normal);
}

// `successRate` is between 1 and 2. It is rounded down, so only a perfect hit gives double points.
void ScoreTracker::Event_OnBossHit(int hitScore, float successRate) {
    const int points = hitScore * int(successRate) * ComboFactor() * GetMultiplier(ScoreCategory::Enemy);
    AddToScore(points, ScoreNotify::Normal, /*fromBoss=*/true);
    EventDispatch::GenerateEvent("OnBossHitScoreAwarded", points);
    if (const auto bonus = PayComboBonus(points, ComboFactor(), /*fromBoss=*/true))
        EventDispatch::GenerateEvent("OnBossHitScoreAwarded", *bonus);
}

void ScoreTracker::Event_OnBossBeat(int score) {
    PlayerStats::IncreaseStat(BossScore_Run, score);
    AddToScore(score, ScoreNotify::None, /*fromBoss=*/true);
    m_lastBossDefeated = true;
}

void ScoreTracker::Event_OnNewGameStarted() {
    m_run = {};
    m_run.baseMultiplier = BaseMultiplier();
    UpdateMultiplier();
}

void ScoreTracker::Event_OnGameFinished() {
    if (Boosters::IsBoosterActive(PowerUpType::Booster_ScoreMultiplier)) {
        m_run.boosterBonusScore = Scaled(m_run.score, Boosters::ScoreMultiplier());
        m_run.score += m_run.boosterBonusScore;
        PlayerStats::IncreaseLongStat(Score_BoosterEndRunBonus_Total, m_run.boosterBonusScore);
    }
    ConditionalLog("The run has ended with {} points", m_run.score);
    if (m_run.score > m_highestScore) {
        m_run.highScore = m_highestScore != 0; // the booster's bonus may have made the difference
        m_previousHighScore = std::exchange(m_highestScore, m_run.score);
    }
    EventDispatch::GenerateEvent("PostLeaderboardScore", Leaderboards::Types::zqHighestScore, m_run.score);
}

void ScoreTracker::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_highestScore = std::max<std::int64_t>(properties.GetLong(HighestScoreSavedProperty), 0);
}

// Counts the score of a dead runner too, because the game may be killed while a revive is offered.
void ScoreTracker::Event_OnGameDataSaveRequest() {
    const bool isDead = AppModes::IsRacing() && Zolt::Tracker() && Zolt::Tracker()->IsDead();
    PropertyStore::Store(HighestScoreSavedProperty, std::max(m_highestScore, isDead ? m_run.score : 0));
}
