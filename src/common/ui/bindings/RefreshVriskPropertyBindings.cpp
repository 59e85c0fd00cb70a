/*
 * Refresh searches the objects once for each kind selected in m_refresh, and calls UpdateTarget
 * directly, whatever moment the watcher itself waits for.
 */
#include "common/ui/bindings/RefreshVriskPropertyBindings.h"
#include "common/ui/bindings/ExecuteOnBoolValue.h"
#include "common/ui/bindings/ExecuteOnStateValue.h"
#include "common/ui/bindings/VriskPropertyBinding.h"

REGISTER_TYPE(RefreshVriskPropertyBindings);

template <class Watcher> void RefreshVriskPropertyBindings::RefreshAll(RefreshScript kind) {
    if (!HasFlag(m_refresh, kind)) return;
    // An UpdateTarget can run callbacks that destroy a later watcher, so each reference is tested
    // first.
    for (const Ref<Watcher>& watcher : GetObject().FindAllBelow<Watcher>(Include::Inactive))
        if (watcher) watcher->UpdateTarget();
}

void RefreshVriskPropertyBindings::Refresh() {
    RefreshAll<VriskPropertyBinding>(RefreshScript::VriskPropertyBinding);
    RefreshAll<ExecuteOnBoolValue>(RefreshScript::ExecuteOnBool);
    RefreshAll<ExecuteOnStateValue>(RefreshScript::ExecuteOnState);
}
