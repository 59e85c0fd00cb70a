#pragma once
#include "engine/device/Input.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "support/BootedGameTest.h"

class Enemy;

// Test fixture with the whole game in a run. The track has no hills, and is empty except for its springs. Tests place
// what they need.
class RunnerTest : public BootedGameTest {
protected:
    using Lane = Track::Lane;
    using Outcome = CollisionResolver::ResolutionType;
    static constexpr float frameTime = 1 / 60.0f;

    void SetUp() override { ASSERT_TRUE(Boot()); }
    // Starts a new run, from the menu or during another run, and plays its first frame.
    void StartRun();
    // Starts a new run and plays until the runner is at full speed.
    void GetGoing();

    static ZoltSplineTracker& Runner() { return *Zolt::Tracker(); }
    template <class State> static bool IsIn() { return Runner().CurrentState()->Is<State>(); }
    // Returns how far the runner is to the right of the middle lane, and how far above it.
    static Vector2 PlaceAcrossTrack();

    // Presses a key and runs the frame in which it takes effect.
    void Press(KeyName key);
    // Measures what the runner does from now on until he runs normally again.
    struct Action {
        float seconds = 0, distance = 0, height = 0, largestSidestep = 0;
    };
    Action RunOutAction();
    static bool SpringWithin(float distance);
    void RunToSpring(); // the runner can't die on the way
    // Runs to a spring and waits until it asks for the first swipe.
    void RiseToDance();
    // Waits until a revive is offered after a death, and accepts it.
    void Revive();

    // Places a hazard ahead in the runner's lane. It always has this outcome, whatever the runner does. Only a ghost
    // passes it unharmed.
    static void PlaceHazard(Outcome outcome, float ahead);
    static Enemy& PlaceEnemy(float ahead, TrackEntity::Kind kind = TrackEntity::Kind::InPlacePatrolEnemy);

private:
    static void ClearTrack();
};
