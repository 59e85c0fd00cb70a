/*
 * Keeps an object's active states, history limit and history as ordinary variables in one list, so
 * the typed accessors serve them all. Both ways of changing the active state end in Record, which
 * stores a clone of the action.
 */
#include "spare/core/statemachines/FSMStorage.h"
#include "core/logging/QVOutput.h"
#include "spare/core/statemachines/FiniteStateMachine.h"

namespace Quovell {

constexpr const char* mismatch = "The variable holds a value of another kind.";

FSMStorage::FSMStorage(int stateHistoryMaxCount) {
    // With a limit of 0 or less, neither variable exists, so Record reads a capacity of 0 and
    // returns.
    if (stateHistoryMaxCount <= 0) return;
    SetFSMValue(m_stateHistoryMaxCountId, stateHistoryMaxCount);
    SetFSMValue(m_stateHistoryId, std::make_shared<History>());
}

void FSMStorage::Clear() {
    m_objects.clear();
    m_machines.clear();
}

FSMVarName FSMStorage::ActiveStateOf(const FiniteStateMachine& fsm) const { return {m_activeStateId, {}, fsm.FSMId()}; }

FSMState* FSMStorage::GetActiveState(const FiniteStateMachine& fsm) {
    // Reading creates the variable with null if it is missing, which is why this method isn't
    // const.
    return GetFSMValue<FSMState*>(ActiveStateOf(fsm));
}

void FSMStorage::SetActiveState(const FiniteStateMachine& fsm, const Action& action) {
    // Adds each machine once, and before its state is stored. The machine must be owned by a
    // shared_ptr, or shared_from_this() throws.
    if (std::ranges::none_of(m_machines, [&](const auto& kept) { return kept.get() == &fsm; }))
        m_machines.push_back(fsm.shared_from_this());
    SetFSMValue(ActiveStateOf(fsm), action.toState);
    Record(fsm, action);
}

void FSMStorage::RemoveActiveState(const FiniteStateMachine& fsm, const Action& action) {
    RemoveFSMValue(ActiveStateOf(fsm));
    Record(fsm, {.reason = FSMActionReason::RemoveActiveState, .parentAction = &action});
}

void FSMStorage::Record(const FiniteStateMachine& fsm, const Action& action) {
    const int capacity = GetFSMValueOnly<int>(m_stateHistoryMaxCountId);
    const auto histories = GetFSMValueOnly<std::shared_ptr<History>>(m_stateHistoryId);
    if (capacity < 1 || !histories) return;
    Action::Pooled copy = action.Clone(); // copy before the erase below, which may destroy `action`
    std::vector<Action::Pooled>& history = (*histories)[fsm.FSMId()];
    // With a capacity of 5, the sixth change erases the oldest entry first, so the size stays at
    // 5.
    if (std::ssize(history) >= capacity) history.erase(history.begin());
    history.push_back(std::move(copy));
}

std::span<const FSMStateChangeAction::Pooled> FSMStorage::GetStateHistory(const FiniteStateMachine& fsm) const {
    const auto histories = GetFSMValueOnly<std::shared_ptr<History>>(m_stateHistoryId);
    if (!histories || !histories->contains(fsm.FSMId())) return {};
    // The span points into the stored vector, so the next change recorded for this machine can
    // invalidate it.
    return histories->at(fsm.FSMId());
}

void FSMStorage::RemoveFSMValue(FSMVarName name) {
    std::erase_if(m_objects, [&](const Entry& entry) { return entry.name == name; });
}

void FSMStorage::ThrowMismatch() { throw std::invalid_argument(mismatch); }

void FSMStorage::FailToRetrieve(FSMVarName name) {
    QVOutput::LogError("Failed to retrieve FSM value with name '{}' due to exception '{}'", name.ConvertToString(),
                       mismatch);
    ThrowMismatch();
}

}
