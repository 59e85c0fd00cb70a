#include "run/score/ComboTracker.h"
#include "common/events/EventDispatch.h"
#include "progress/stats/PlayerStats.h"

REGISTER_TYPE(ComboTracker);

int ComboTracker::Current() {
    const Combos& combos = Shared<Combos>();
    return combos.boss != 0 ? combos.boss : std::max(combos.roll, combos.homing);
}

void ComboTracker::OnStart() {
    // Highest priority: the combo must include this kill before other listeners calculate the score.
    EventDispatch::RegisterInterest("OnEnemyKilled", this, &ComboTracker::Event_OnEnemyKilled,
                                    EventDispatch::Priority::Highest);
    EventDispatch::RegisterInterest("OnBossHit", this, &ComboTracker::Event_OnBossHit,
                                    EventDispatch::Priority::Highest);
    EventDispatch::RegisterInterest("OnBossBattleEnd", this, &ComboTracker::Event_OnBossBattleEnd);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &ComboTracker::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnZoltAttackEnd", this, &ComboTracker::EndCombo);
    EventDispatch::RegisterInterest("ExitMotionRollState", this, &ComboTracker::EndCombo);
}

void ComboTracker::Event_OnEnemyKilled(const Enemy&, Enemy::Kill kill) {
    if (kill == Enemy::Kill::Rolling) ++Shared<Combos>().roll;
    if (kill == Enemy::Kill::Homing) ++Shared<Combos>().homing;
}

void ComboTracker::EndCombo() {
    using enum PlayerStats::StatNames;
    if (Current() >= 2) PlayerStats::ApplyStatsList(std::array{EnemyStreaks_Total, EnemyStreaks_Run});
    Shared<Combos>() = {};
}
