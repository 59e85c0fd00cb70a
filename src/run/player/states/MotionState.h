#pragma once
#include "core/maths/LightweightTransform.h"
#include "run/lanes/Directions.h"

class MotionStateMachine;
class SplineTracker;
class ZoltHandling;
class ZoltPhysics;
class ZoltSplineTracker;
struct SpringLaunch;

// How a crash throws the runner.
ENUMERATION(SplatType, Stationary, Backwards, Forwards)

// One thing that the runner does: running, jumping, dying. Gestures and contacts never switch states themselves. They
// ask the present state what follows, and hand its answer to the MotionStateMachine, which owns the states.
class MotionState : public Tracked {
public:
    // The state that follows; none refuses.
    using Next = std::unique_ptr<MotionState>;
    ENUMERATION(InterruptCode, SuspendMe, KillMe)
    ENUMERATION(GestureType, Strafe, Roll, Dive, Jump, Tap)

    struct TransformParameters {
        LightweightTransform currentTransform;
        bool overGap = false, overSmallIsland = false;
    };

    // Also each time that it is uncovered, and covered.
    virtual void Enter() {}
    virtual void Exit() {}
    virtual void Execute() {}
    // Whether it stays below the state that takes over.
    virtual InterruptCode OnInterrupt() const { return InterruptCode::KillMe; }
    // Where the runner is after this frame.
    virtual LightweightTransform CalculateNewTransform(const TransformParameters& frame) {
        return frame.currentTransform;
    }

    virtual bool IsFalling() const { return false; }
    virtual bool IsFlying() const { return false; }
    virtual bool IsReadyForVrisk() const { return true; }
    virtual bool IsDead() const { return false; }
    virtual bool IsSpringing() const { return false; }
    template <class State> bool Is() const { return dynamic_cast<const State*>(this); }

    virtual Next OnJump() { return {}; }
    virtual Next OnStrafe(SideDirection) { return {}; }
    virtual Next OnRoll() { return {}; }
    virtual Next OnDive() { return {}; }
    virtual Next OnAttack(Vector2 /*tapPosition*/) { return {}; }

    virtual Next OnKnockedSideways(SideDirection) { return {}; }
    virtual Next OnStumble() { return {}; }
    virtual Next OnFall() { return {}; }
    virtual Next OnSplat(SplatType type, std::string_view reason);
    virtual Next OnSpring(const SpringLaunch& launch);
    virtual Next OnSetPiece();
    virtual void OnSetPieceEnd() {}

protected:
    static ZoltSplineTracker& Runner();
    static SplineTracker& Tracker(); // states take their frames only while he has one
    static ZoltPhysics& GetPhysics();
    static ZoltHandling& Handling();
    static MotionStateMachine& StateMachine();
    // Animation and sound listen by name on the runner's object.
    static Object& AnimatingObject();

    // The ground has gone from under him: a boosted runner hops, any other falls.
    static void MeetGap(bool hop, bool showAsGapJump);
    static bool MayRoll();
};
