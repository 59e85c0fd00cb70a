#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

namespace Quovell {

class FSMState;
class FSMTransition;

ENUMERATION(FSMActionReason, InitialiseUser, ClearUser, TransitionFired, RemoveActiveState, Forced)

// One change of a user's state. The hooks of the change see it; the user's storage keeps copies as its history.
struct FSMStateChangeAction {
    static constexpr int InitialObjectPoolSize = 40;

    // Gives a record back to the pool.
    struct Destroy {
        void operator()(const FSMStateChangeAction* action) const;
        bool destroyParents;
    };
    using Pooled = std::unique_ptr<FSMStateChangeAction, Destroy>;

    // Without a time it happens now. The parent stays its owner's.
    static Pooled Create(const FSMStateChangeAction& values);
    // The copy owns copies of all its parents.
    Pooled Clone() const;
    void ConsoleLog() const; // in development builds

    FSMActionReason reason = FSMActionReason::Forced;
    FSMState* fromState = nullptr; // none: whichever is active
    FSMState* toState = nullptr;
    FSMTransition* transitionThatFired = nullptr;
    const FSMStateChangeAction* parentAction = nullptr; // the outer machine's change that has caused this one
    DateTime actionTime;
    Ref<Tracked> context; // the caller's own
};

}
