#pragma once
#include "core/maths/LightweightTransform.h"
#include "run/lanes/Directions.h"

class MotionStateMachine;
class SplineTracker;
class ZoltHandling;
class ZoltPhysics;
class ZoltSplineTracker;
struct SpringLaunch;

// Direction in which a crash throws the runner.
ENUMERATION(SplatType, Stationary, Backwards, Forwards)

// One kind of movement of the runner, such as running, jumping or dying. Decides which state follows after a gesture or
// collision.
class MotionState : public Tracked {
public:
    // The next state, or null if the current state refuses to change.
    using Next = std::unique_ptr<MotionState>;
    ENUMERATION(InterruptCode, SuspendMe, KillMe)
    ENUMERATION(GestureType, Strafe, Roll, Dive, Jump, Tap)

    struct TransformParameters {
        LightweightTransform currentTransform;
        bool overGap = false, overSmallIsland = false;
    };

    // Called when this state begins, and again when it continues after an interruption by another state.
    virtual void Enter() {}
    virtual void Exit() {}
    virtual void Execute() {}
    // Decides what happens to this state when another state begins. SuspendMe: this state continues afterwards. KillMe:
    // this state ends.
    virtual InterruptCode OnInterrupt() const { return InterruptCode::KillMe; }
    // Returns the runner's position and rotation after this frame.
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
    static SplineTracker& Tracker(); // throws if the runner isn't on a track
    static ZoltPhysics& GetPhysics();
    static ZoltHandling& Handling();
    static MotionStateMachine& StateMachine();
    // The runner's object. Messages sent to it reach the animation and sound components.
    static Object& AnimatingObject();

    // Lets the runner jump over the gap below if `hop` is true, and fall into the gap otherwise.
    static void MeetGap(bool hop, bool showAsGapJump);
    static bool MayRoll();
};
