#include "meta/stats/PlayerStats.h"
#include "app/modes/GameState.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "run/enemies/Enemy.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(PlayerStats);

namespace {

using enum PlayerStats::DistanceNames;
constexpr std::array savedDistances{DistanceRun_Total, Distance_Run_Best};

}

void PlayerStats::OnStart() {
    LoadEvent::RegisterInterest(this, &PlayerStats::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &PlayerStats::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &PlayerStats::Event_OnNewGameStarted,
                                    EventDispatch::Priority::High);
    EventDispatch::RegisterInterest("OnEnemyKilled", this, &PlayerStats::Event_OnEnemyKilled);
    EventDispatch::RegisterInterest("OnGameFinished", this, &PlayerStats::Event_RunEnded);
    EventDispatch::RegisterInterest("RunCancelled", this, &PlayerStats::Event_RunEnded);
}

// Bouncing back from a wall takes nothing away.
void PlayerStats::OnUpdate() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (GameState::InGame() && GameState::IsRacing() && runner && runner->PastStartLine())
        Metres(DistanceRun_Run) = std::max(Metres(DistanceRun_Run), runner->DistanceTravelled());
}

void PlayerStats::Event_OnEnemyKilled(const Enemy&, Enemy::Kill kill) {
    if (kill == Enemy::Kill::Other) return;
    ApplyStatsList(std::array{StatNames::Enemies_Total, StatNames::Enemies_Session, StatNames::Enemies_Run});
}

void PlayerStats::Event_RunEnded() {
    Metres(DistanceRun_Total) += Metres(DistanceRun_Run);
    Metres(Distance_Run_Best) = std::max(Metres(Distance_Run_Best), Metres(DistanceRun_Run));
}

void PlayerStats::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    for (const auto& [name, stat] : EnumerationOf<StatNames>().Members())
        if (!name.ends_with("_Run")) SetStat(StatNames(stat), name.ends_with("_Session") ? 0 : properties.GetInt(name));
    for (const DistanceNames distance : savedDistances) Metres(distance) = properties.GetFloat(NameOf(distance));
}

void PlayerStats::Event_OnGameDataSaveRequest() {
    for (const auto& [name, stat] : EnumerationOf<StatNames>().Members())
        if (!name.ends_with("_Run")) PropertyStore::Store(name, GetStat(StatNames(stat)));
    for (const DistanceNames distance : savedDistances) PropertyStore::Store(NameOf(distance), Metres(distance));
}

void PlayerStats::Event_OnNewGameStarted() {
    for (const auto& [name, stat] : EnumerationOf<StatNames>().Members())
        if (name.ends_with("_Run")) SetStat(StatNames(stat), 0);
    Metres(DistanceRun_Run) = Metres(DistanceLastPickedRing) = 0;
    IncreaseStat(StatNames::NumberOfRuns_Total, 1);
    IncreaseStat(StatNames::NumberOfRuns_Session, 1);
}
