#pragma once
#include "core/systems/ISystem.h"
#include "spare/core/statemachines/FiniteStateMachine.h"

namespace Quovell {

// A registry of state machines with reference counts. A state machine is removed when its reference count falls to 0.
// GetManager() creates this system if it doesn't exist yet.
class FSMManager : public PlainSystem {
public:
    struct FSMRef {
        int refCount = 0;
        std::shared_ptr<FiniteStateMachine> fsm;
    };

    static FSMManager& GetManager();

    // Registers a state machine and adds 1 to its FSMRef::refCount. If the name is taken, replaces the old state
    // machine or, without `isOverwriteOk`, throws.
    void AddFSM(std::shared_ptr<FiniteStateMachine> fsm, bool isOverwriteOk);
    // Returns null if no state machine has this id. The caller must call ReleaseFSM when it no longer needs the state
    // machine.
    std::shared_ptr<FiniteStateMachine> TryAcquireFSM(FSMIdentifier id);
    // Returns null if no state machine has this id. The caller must not call ReleaseFSM, unlike after TryAcquireFSM.
    std::shared_ptr<FiniteStateMachine> TryGetFSM(FSMIdentifier id) const;
    bool FSMExists(FSMIdentifier id) const { return m_fsmRefs.contains(id.Id()); }
    // Subtracts 1 from the state machine's FSMRef::refCount. If refCount is then 0, removes the state machine and
    // returns true.
    bool ReleaseFSM(FSMIdentifier id);
    void ReleaseFSMs(std::span<const int> ids);
    void ClearAllFSMs() { m_fsmRefs.clear(); }

    // The keys are the ids of the state machines; the order is that of their registration.
    const OrderedMap<int, FSMRef>& FSMs() const { return m_fsmRefs; }

private:
    OrderedMap<int, FSMRef> m_fsmRefs;
};

}
