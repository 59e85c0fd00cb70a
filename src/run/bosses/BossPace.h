#pragma once

// A boss keeps time by the track, so that his attacks lie alike at any speed: his seconds are those of a runner at the
// start speed.
namespace BossPace {

float DistanceOf(float bossSeconds);
// How long the runner takes for them now.
float SecondsOf(float bossSeconds);
float RunnerSpeed(); // without stumbles and boosts
// By the runner, since the start of the run.
float SpeedGained();

}
