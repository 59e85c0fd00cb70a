#pragma once
#include "core/systems/ISystem.h"
#include "spare/core/statemachines/FiniteStateMachine.h"

namespace Quovell {

// Lists state machines by name for as long as they have a holder. The registry owns it from its first use on.
class FSMManager : public PlainSystem {
public:
    struct FSMRef {
        int refCount = 0;
        std::shared_ptr<FiniteStateMachine> fsm;
    };

    static FSMManager& GetManager();

    // Counts as one holder. Overwriting takes over the holders of the machine that had the name; without it, that
    // throws.
    void AddFSM(std::shared_ptr<FiniteStateMachine> fsm, bool isOverwriteOk);
    // None if the name is not listed. The first counts one more holder.
    std::shared_ptr<FiniteStateMachine> TryAcquireFSM(FSMIdentifier id);
    std::shared_ptr<FiniteStateMachine> TryGetFSM(FSMIdentifier id) const;
    bool FSMExists(FSMIdentifier id) const { return m_fsmRefs.contains(id.Id()); }
    // True if that was its last holder.
    bool ReleaseFSM(FSMIdentifier id);
    void ReleaseFSMs(std::span<const int> ids);
    void ClearAllFSMs() { m_fsmRefs.clear(); }

    const OrderedMap<int, FSMRef>& FSMs() const { return m_fsmRefs; } // in the order of registration

private:
    OrderedMap<int, FSMRef> m_fsmRefs;
};

}
