#include "run/bosses/BossPace.h"
#include "app/modes/GameState.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"

float BossPace::DistanceOf(float bossSeconds) { return bossSeconds * Zolt::Handling()->StartSpeed(); }

// A stumble is soon over, and does not count.
float BossPace::SecondsOf(float bossSeconds) {
    const float cruising = Zolt::Handling()->CalculateVelocityAt(GameState::TimeInGame());
    return DistanceOf(bossSeconds) / std::max(cruising, Zolt::Tracker()->Speed());
}
