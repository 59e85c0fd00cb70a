#pragma once
#include "engine/device/Input.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "support/BootedGameTest.h"

class Enemy;

// The whole game in a run, on a track from which all but the springs has been taken: tests put down what they need.
class RunnerTest : public BootedGameTest {
protected:
    using Lane = Track::Lane;
    using Outcome = CollisionResolver::ResolutionType;
    static constexpr float frameTime = 1 / 60.0f;

    void SetUp() override { ASSERT_TRUE(Boot()); }
    // A new run, from the menu or out of another, up to its first frame.
    void StartRun();
    // The same, and on to full speed.
    void GetGoing();

    static ZoltSplineTracker& Runner() { return *Zolt::Tracker(); }
    template <class State> static bool IsIn() { return Runner().CurrentState()->Is<State>(); }
    // From his place on the middle lane: to the right, and up.
    static Vector2 PlaceAcrossTrack();

    // Runs the frame in which it counts.
    void Press(KeyName key);
    // What happens from now until he is in plain running again.
    struct Action {
        float seconds = 0, distance = 0, height = 0, largestSidestep = 0;
    };
    Action RunOutAction();
    static bool SpringWithin(float distance);
    void RunToSpring(); // over all gaps
    // And on, until the first swipe of the dance is asked for.
    void RiseToDance();
    // Waits for the offer after a death, and takes it.
    void Revive();

    // A box in his lane, to be made a hazard.
    static Object& PlaceBox(float ahead);
    // One that means the same whatever he does; a ghost passes it.
    static void PlaceHazard(Outcome outcome, float ahead);
    static Enemy& PlaceEnemy(float ahead, TrackEntity::Kind kind = TrackEntity::Kind::InPlacePatrolEnemy);

private:
    static void ClearTrack();
};
