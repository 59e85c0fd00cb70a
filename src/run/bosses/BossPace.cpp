#include "run/bosses/BossPace.h"
#include "common/AppModes.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"

float BossPace::DistanceOf(float bossSeconds) { return bossSeconds * Zolt::Handling()->StartSpeed(); }

float BossPace::SecondsOf(float bossSeconds) {
    // Use at least the runner's normal speed, because Speed() drops while the runner stumbles.
    return DistanceOf(bossSeconds) / std::max(RunnerSpeed(), Zolt::Tracker()->Speed());
}

float BossPace::RunnerSpeed() { return Zolt::Handling()->RunSpeedAt(AppModes::TimeInGame()); }
