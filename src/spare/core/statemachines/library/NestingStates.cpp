/*
 * Lets a group of states, or a whole nested state machine, act as a single state. A group looks up
 * its members at construction and passes each enter, update and leave call on to them in the
 * listed order. A nested state machine keeps an active state for each user, and ResetStateOnEnter
 * decides whether leaving clears that state or keeps it for the next entry.
 */
#include "spare/core/statemachines/library/NestingStates.h"
#include "spare/core/statemachines/FSMManager.h"

namespace Quovell {

REGISTER_FSM_CLASS(FSMStateGroup);
REGISTER_FSM_CLASS(FSMStateSubFSM);
REGISTER_FSM_CLASS(FSMStateFinished);

FSMStateGroup::FSMStateGroup(FiniteStateMachine& fsm, FSMIdentifier id, const JSONCtorArgs& arguments)
    : WithCtorArgs(fsm, id, arguments) {
    for (const std::string& name : arguments.States) m_states.push_back(fsm.States().at(FSMIdentifier(name).Id()));
}

// The constructor looks up the same names, so the member states must exist in `fsm` before the
// group is constructed.
bool FSMStateGroup::CanConstruct(const FiniteStateMachine& fsm, const JSONCtorArgs& arguments) {
    return std::ranges::all_of(arguments.States, [&](const std::string& name) { return fsm.StateExists(name); });
}

void FSMStateGroup::DoOnEnter(IFSMUser& user, const Action* action) {
    for (FSMState* state : m_states) state->OnEnter(user, action);
}

void FSMStateGroup::DoUpdate(IFSMUser& user, FSMUpdateContext context) {
    for (FSMState* state : m_states) state->Update(user, context);
}

void FSMStateGroup::DoOnLeave(IFSMUser& user, const Action* action) {
    for (FSMState* state : m_states) state->OnLeave(user, action);
}

FSMStateSubFSM::FSMStateSubFSM(FiniteStateMachine& fsm, FSMIdentifier id, const JSONCtorArgs& arguments)
    : FSMStateSubFSM(fsm, id, FSMManager::GetManager().FSMs().at(FSMIdentifier(arguments.SubFSMName).Id()).fsm,
                     arguments.ResetStateOnEnter, arguments.DefaultState) {}

// The base class is initialised before m_subFSM, so subFSM->Name() is read before the pointer is
// moved from. The pointer must not be null.
FSMStateSubFSM::FSMStateSubFSM(FiniteStateMachine& fsm, FSMIdentifier id, std::shared_ptr<FiniteStateMachine> subFSM,
                               bool resetStateOnEnter, std::string defaultState)
    : WithCtorArgs(fsm, id, {false, subFSM->Name(), resetStateOnEnter, std::move(defaultState)}),
      m_subFSM(std::move(subFSM)) {
    // Throw if a nested state machine has the same id as `fsm`. Active states are stored by this id, so the two state
    // machines would overwrite each other's active state.
    if (std::ranges::count(m_subFSM->AllReached(), fsm.FSMId(), &FiniteStateMachine::FSMId))
        throw std::invalid_argument(fmt::format("FSM '{}' would contain itself.", fsm.Name()));
}

bool FSMStateSubFSM::CanConstruct(const FiniteStateMachine&, const JSONCtorArgs& arguments) {
    return FSMManager::GetManager().FSMExists(arguments.SubFSMName);
}

// A null result makes InitialiseUser choose the state itself. The optional separates "not looked
// up yet" from "looked up but not found", so the search runs only once.
FSMState* FSMStateSubFSM::StartState() {
    if (m_arguments.DefaultState.empty()) return nullptr;
    if (!m_startState) m_startState = m_subFSM->FindState(m_arguments.DefaultState);
    return *m_startState;
}

void FSMStateSubFSM::DoOnEnter(IFSMUser& user, const Action* action) {
    // A user without an active state, such as one entering for the first time, is initialised even
    // if ResetStateOnEnter is false.
    FSMState* const remembered = m_arguments.ResetStateOnEnter ? nullptr : m_subFSM->GetActiveState(user);
    if (remembered) remembered->OnEnter(user, action);
    else m_subFSM->InitialiseUser(user, action, StartState());
}

void FSMStateSubFSM::DoOnLeave(IFSMUser& user, const Action* action) {
    // Without a reset, the active state is left but stays recorded, and DoOnEnter resumes it.
    if (m_arguments.ResetStateOnEnter) m_subFSM->ClearUser(user, action);
    else if (FSMState* active = m_subFSM->GetActiveState(user)) active->OnLeave(user, action);
}

// Without an active state the result is false. If the active state is itself an FSMStateSubFSM,
// the question passes on to the next level down.
bool FSMStateSubFSM::HasFinished(IFSMUser& user) const {
    const FSMState* const active = m_subFSM->GetActiveState(user);
    return active && active->HasFinished(user);
}

}
