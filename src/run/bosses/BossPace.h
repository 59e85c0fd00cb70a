#pragma once

// Boss battles are timed by distance, so that the attacks happen at the same places at any speed. A boss second is the
// distance covered in one second at the start speed.
namespace BossPace {

float DistanceOf(float bossSeconds);
// Scales a duration to the runner's speed: returns `bossSeconds` at the start speed of the run, and half as much at
// twice that speed.
float SecondsOf(float bossSeconds);
float RunnerSpeed(); // normal speed at this time, without stumbles and boosts

}
