/*
 * Draws actions from an object pool. A created action only borrows its parent, whereas a clone
 * owns copies of the whole chain of parents.
 */
#include "spare/core/statemachines/FSMStateChangeAction.h"
#include "core/pools/ObjectPool.h"

namespace Quovell {

using Pool = ObjectPool<FSMStateChangeAction>;

void FSMStateChangeAction::Destroy::operator()(const FSMStateChangeAction* action) const {
    if (destroyParents && action->parentAction) (*this)(action->parentAction);
    Pool::Despawn(action);
}

FSMStateChangeAction::Pooled FSMStateChangeAction::Create(const FSMStateChangeAction& values) {
    Pool::InitialisePool(InitialObjectPoolSize);
    Pooled action(Pool::Spawn(), {.destroyParents = false});
    *action = values;
    if (!action->actionTime.IsSet()) action->actionTime = DateTime::LocalNow();
    return action;
}

FSMStateChangeAction::Pooled FSMStateChangeAction::Clone() const {
    Pooled copy = Create(*this);
    if (parentAction) copy->parentAction = parentAction->Clone().release();
    // Set this only after the copy has its own parents. Earlier, the deleter would return the
    // borrowed ones to the pool.
    copy.get_deleter().destroyParents = true;
    return copy;
}

}
