#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

namespace Quovell {

class FSMState;
class FSMTransition;

ENUMERATION(FSMActionReason, InitialiseUser, ClearUser, TransitionFired, RemoveActiveState, Forced)

// Describes one state change in a state machine: the old and the new state, the reason and the time.
struct FSMStateChangeAction {
    static constexpr int InitialObjectPoolSize = 40;

    // Deleter of a smart pointer: returns the FSMStateChangeAction to its object pool.
    struct Destroy {
        void operator()(const FSMStateChangeAction* action) const;
        bool destroyParents;
    };
    using Pooled = std::unique_ptr<FSMStateChangeAction, Destroy>;

    // Takes an action from the object pool and fills in the values. The caller must keep `values.parentAction` alive as
    // long as the new action.
    static Pooled Create(const FSMStateChangeAction& values);
    // Copies this action and all actions that have caused it (see parentAction). The returned pointer owns all the
    // copies.
    Pooled Clone() const;
    void ConsoleLog() const {} // a hook for diagnostics

    FSMActionReason reason = FSMActionReason::Forced;
    FSMState* fromState = nullptr; // the state to leave; null means the active state
    FSMState* toState = nullptr;
    FSMTransition* transitionThatFired = nullptr;
    // The action that has caused this action, for example in an outer state machine; can be null.
    const FSMStateChangeAction* parentAction = nullptr;
    // If no time is set, Create() fills in the current time.
    DateTime actionTime;
    Ref<Tracked> context; // free for use by the caller
};

}
