/*
 * Counts the references to each registered state machine by id, and drops its entry when the last
 * one is released.
 */
#include "spare/core/statemachines/FSMManager.h"
#include "core/systems/ProcessManager.h"

namespace Quovell {

FSMManager& FSMManager::GetManager() { return *ProcessManager::GetSystemAutoCreate<FSMManager>(); }

void FSMManager::AddFSM(std::shared_ptr<FiniteStateMachine> fsm, bool isOverwriteOk) {
    if (!isOverwriteOk && FSMExists(fsm->FSMId()))
        throw std::logic_error(
            fmt::format("FSM with the following id already exists in the FSMManager: '{}'", fsm->Name()));
    FSMRef& listed = m_fsmRefs[fsm->FSMId()];
    // A new entry starts at 0 and gets 1. The count of a replaced machine goes on, for example
    // from 2 to 3, because its holders still release by the same id.
    listed = {listed.refCount + 1, std::move(fsm)};
}

std::shared_ptr<FiniteStateMachine> FSMManager::TryAcquireFSM(FSMIdentifier id) {
    if (FSMExists(id)) ++m_fsmRefs.at(id.Id()).refCount;
    return TryGetFSM(id);
}

std::shared_ptr<FiniteStateMachine> FSMManager::TryGetFSM(FSMIdentifier id) const {
    return FSMExists(id) ? m_fsmRefs.at(id.Id()).fsm : nullptr;
}

bool FSMManager::ReleaseFSM(FSMIdentifier id) {
    // An unknown id stops the chain before a count changes.
    return FSMExists(id) && --m_fsmRefs.at(id.Id()).refCount == 0 && m_fsmRefs.erase(id.Id());
}

void FSMManager::ReleaseFSMs(std::span<const int> ids) {
    for (const int id : ids) ReleaseFSM(id);
}

}
