/*
 * Moves objects through a graph of states, while each object's FSMStorage remembers its active
 * state. InitialiseUser and fired transitions both go through SetActiveState, and ClearUser takes
 * the object out of the machine. Update lets FollowTransitions fire transitions until the machine
 * comes to rest or a limit is reached, then updates the resulting state.
 */
#include "spare/core/statemachines/FiniteStateMachine.h"
#include "core/logging/QVOutput.h"
#include "spare/core/statemachines/FSMManager.h"
#include "spare/core/statemachines/FSMUser.h"

namespace Quovell {

std::shared_ptr<FiniteStateMachine> FiniteStateMachine::Create(FSMIdentifier id, bool isOverwriteOk,
                                                               bool skipAddToManager) {
    // The constructor is private, so std::make_shared could not call it.
    const std::shared_ptr<FiniteStateMachine> fsm(new FiniteStateMachine(id.Id()));
    if (!skipAddToManager) FSMManager::GetManager().AddFSM(fsm, isOverwriteOk);
    return fsm;
}

FSMState* FiniteStateMachine::FindState(FSMIdentifier id) const {
    const auto found = m_ownedStates.find(id.Id());
    return found == m_ownedStates.end() ? nullptr : found->second;
}

FSMTransition* FiniteStateMachine::FindTransition(FSMIdentifier id) const {
    const auto found = m_ownedTransitions.find(id.Id());
    return found == m_ownedTransitions.end() ? nullptr : found->second;
}

std::vector<const FiniteStateMachine*> FiniteStateMachine::GetDependencies() const {
    std::vector<const FiniteStateMachine*> all;
    const auto append = [&](const auto& nodes) {
        for (const auto& [id, node] : nodes) std::ranges::copy(node->GetDependencies(), std::back_inserter(all));
    };
    append(m_ownedStates);
    append(m_ownedTransitions);
    return all;
}

std::vector<const FiniteStateMachine*> FiniteStateMachine::AllReached() const {
    // The list grows while the loop walks it, hence the index instead of iterators. The duplicate
    // check also ends cycles: if A runs B and B runs A, B finds A already listed and the result is
    // {A, B}.
    std::vector<const FiniteStateMachine*> reached{this};
    for (std::size_t i = 0; i < reached.size(); ++i)
        // Include states that others have replaced, because a group may still run them.
        for (const std::unique_ptr<FSMNode>& node : reached[i]->m_nodes)
            for (const FiniteStateMachine* other : node->GetDependencies())
                if (!std::ranges::count(reached, other)) reached.push_back(other);
    return reached;
}

void FiniteStateMachine::InitialiseUser(IFSMUser& user, const Action* parent, FSMState* toState) {
    // The action goes back to the pool at the end of this statement. The history keeps a clone,
    // but callbacks must not keep the pointer.
    SetActiveState(user, *Action::Create({.reason = FSMActionReason::InitialiseUser,
                                          .toState = toState ? toState : defaultState,
                                          .parentAction = parent}));
    if (FSMState* entered = GetActiveState(user); entered && updateTransientStates)
        entered->Update(user, {0, FSMUpdateType::InitialiseUser});
}

void FiniteStateMachine::ClearUser(IFSMUser& user, const Action* parent) {
    if (FSMState* active = GetActiveState(user)) active->OnLeave(user, parent);
    user.Storage().RemoveActiveState(*this,
                                     *Action::Create({.reason = FSMActionReason::ClearUser, .parentAction = parent}));
}

void FiniteStateMachine::SetActiveState(IFSMUser& user, const Action& action) {
    // Remembered separately from the state to leave, because `fromState` may name a different one.
    FSMState* const active = GetActiveState(user);
    if (FSMState* from = action.fromState ? action.fromState : active) from->OnLeave(user, &action);
    if (GetActiveState(user) != active) return; // OnLeave has itself changed the active state
    // Stored before OnEnter, so that a state change made inside OnEnter starts from the new state
    // and isn't overwritten afterwards.
    user.Storage().SetActiveState(*this, action);
    if (action.toState) action.toState->OnEnter(user, &action);
}

FSMState* FiniteStateMachine::GetActiveState(IFSMUser& user) const { return user.Storage().GetActiveState(*this); }

void FiniteStateMachine::Update(IFSMUser& user, FSMUpdateContext context) {
    FSMState* const first = GetActiveState(user);
    // The context was passed by value, so this update gets the full time step even if
    // FollowTransitions has set its own copy to 0.
    if (FSMState* reached = first ? FollowTransitions(user, *first, context) : nullptr) reached->Update(user, context);
}

// Calls GetActiveState again after each callback, because callbacks of states and transitions may change the active
// state.
FSMState* FiniteStateMachine::FollowTransitions(IFSMUser& user, FSMState& first, FSMUpdateContext context) {
    FSMState* state = &first;
    for (int fired = 0; state && fired < maxTransitionsInAStep; ++fired) {
        const Action::Pooled action = state->ShouldTransition(user, context);
        if (!action || !action->toState) return GetActiveState(user);
        // If a callback has already moved the object elsewhere, that change wins and the fired
        // action is dropped.
        if (GetActiveState(user) == state) SetActiveState(user, *action);

        state = GetActiveState(user);
        if (!doMultipleTransitions || state == &first) return state;
        // The first check has used up the time step. Further states in the same step get 0, so
        // that the time isn't counted twice.
        context.deltaTime = 0;
        if (!state || !updateTransientStates) continue;
        state->Update(user, context);
        state = GetActiveState(user);
    }
    // Reached with a state only after 100 transitions, for example when A leads to B, and B and C
    // lead to each other without returning to A. The flag belongs to the machine, so one report
    // covers all its objects.
    if (state && !std::exchange(m_reportedEndlessStep, true))
        QVOutput::LogError("FSM '{}' does not come to rest: {} transitions in one step, now in '{}'.", Name(),
                           maxTransitionsInAStep, state->Name());
    return state;
}

}
