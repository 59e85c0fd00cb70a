#include "run/hud/score/ScoreTracker.h"
#include "app/modes/GameState.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "meta/stats/PlayerStats.h"
#include "run/hud/score/ComboTracker.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ParticleControllerScript.h"
#include "run/powerups/Boosters.h"
#include "run/powerups/monitors/X2PickupMonitor.h"

REGISTER_TYPE(ScoreTracker);

void ScoreTracker::OnStart() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnNewGameStarted", &ScoreTracker::Event_OnNewGameStarted);
    listen("OnGameFinished", &ScoreTracker::Event_OnGameFinished);
    listen("OnEnemyKilled", &ScoreTracker::Event_OnEnemyKilled);
    listen("OnObjectKilled", &ScoreTracker::Event_OnObjectKilled);
    listen("OnRingStreakCompleted", &ScoreTracker::Event_OnRingStreakCompleted);
    listen("OnSpringStart", &ScoreTracker::Event_OnSpringStart);
    listen("OnSpringEnd", &ScoreTracker::Event_OnSpringEnd);
    listen("OnGameDataSaveRequest", &ScoreTracker::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterInterest(this, &ScoreTracker::Event_OnGameDataLoaded);
}

int ScoreTracker::CurrentMultiplier() { return X2PickupMonitor::IsPickupActive() ? 2 : 1; }

// The way that a spring carries him is paid when he has landed.
void ScoreTracker::OnUpdate() {
    if (!GameState::InGame() || !GameState::IsRacing()) return;
    if (m_autoScore) {
        m_unpaidPoints += m_automaticPointsPerSecond * Clock::FrameTime();
    } else {
        const float distance = PlayerStats::GetDistance(PlayerStats::DistanceNames::DistanceRun_Run);
        m_unpaidPoints += (distance - std::exchange(m_previousDistance, distance)) * m_pointsPerMeter;
    }
    const int points = int(m_unpaidPoints);
    m_unpaidPoints -= float(points);
    AddToScore(points * CurrentMultiplier(), ScoreNotify::None);
}

void ScoreTracker::AddToScore(int points, ScoreNotify notify) {
    m_currentScore += points;
    if (m_highestScore != 0 && m_currentScore > m_highestScore) m_highScoreAchieved = true;
    if (notify != ScoreNotify::None) EventDispatch::GenerateEvent("OnScoreIncreased", ScoreParams{points, notify});
}

int ScoreTracker::PointsFor(Enemy::Kill kill) const {
    const int combo = std::min(ComboTracker::Current(), m_maxKillCombo);
    switch (kill) {
    case Enemy::Kill::Diving: return m_pointsPerDivingKill;
    case Enemy::Kill::Vrisking: return m_pointsPerObjectKill * combo;
    case Enemy::Kill::Homing: return m_pointsPerHomingKill * combo;
    default: return m_pointsPerRollingKill * combo;
    }
}

void ScoreTracker::Event_OnEnemyKilled(const Enemy& enemy, Enemy::Kill kill) {
    if (kill == Enemy::Kill::Other) return;
    AddToScore(PointsFor(kill) * CurrentMultiplier(), ScoreNotify::Normal);
    if (enemy.Golden()) Zolt::ParticleController()->PlayGoldenEnemyKill();
}

void ScoreTracker::Event_OnRingStreakCompleted(int, float, float) {
    if (!Boosters::IsBoosterActive(PowerUpType::Booster_RingStreakBonus)) return;
    AddToScore(Boosters::RingStreakBonusScore() * CurrentMultiplier(), ScoreNotify::RingStreakBonus);
    EventDispatch::GenerateEvent("OnBoosterActivated", PowerUpType::Booster_RingStreakBonus);
}

void ScoreTracker::Event_OnNewGameStarted() {
    m_currentScore = 0;
    m_previousDistance = m_unpaidPoints = 0;
    m_autoScore = m_highScoreAchieved = false;
}

void ScoreTracker::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_highestScore = properties.GetLong(HighestScoreSavedProperty);
}

void ScoreTracker::Event_OnGameDataSaveRequest() { PropertyStore::Store(HighestScoreSavedProperty, m_highestScore); }
