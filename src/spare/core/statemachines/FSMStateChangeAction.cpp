#include "spare/core/statemachines/FSMStateChangeAction.h"
#include "core/logging/QVOutput.h"
#include "core/pools/ObjectPool.h"
#include "spare/core/statemachines/FSMState.h"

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
    copy.get_deleter().destroyParents = true;
    return copy;
}

void FSMStateChangeAction::ConsoleLog() const {
    const auto name = [](const FSMNode* node) { return node ? node->Name() : "none"; };
    QVOutput::Log("{}: from {} to {} by {}", NameOf(reason), name(fromState), name(toState), name(transitionThatFired));
}

}
