/*
 * Passes enter and leave events to a state's outgoing transitions before the state itself, and
 * asks those transitions in order whether to change state.
 */
#include "spare/core/statemachines/FSMState.h"
#include "spare/core/statemachines/FiniteStateMachine.h"

namespace Quovell {

int FSMNode::FSMId() const { return m_fsm.FSMId(); }

void FSMState::OnEnter(IFSMUser& user, const Action* action) {
    for (const FSMStateTransition& edge : m_stateTransitions) edge.transition->OnEnter(user, action);
    DoOnEnter(user, action);
}

void FSMState::OnLeave(IFSMUser& user, const Action* action) {
    for (const FSMStateTransition& edge : m_stateTransitions) edge.transition->OnLeave(user, action);
    DoOnLeave(user, action);
}

FSMStateChangeAction::Pooled FSMState::ShouldTransition(IFSMUser& user, FSMUpdateContext context) {
    for (const FSMStateTransition& edge : m_stateTransitions) {
        // The first transition that fires wins; later ones aren't updated in this call.
        if (!edge.transition->Update(user, context)) continue;
        Action::Pooled action = Action::Create({FSMActionReason::TransitionFired, this, edge.toState, edge.transition});
        // The transition receives the action before the caller does.
        edge.transition->OnFire(user, context, *action);
        return action;
    }
    return {};
}

}
