/*
 * Handles the checks made on enabling and at the start; after an AtStart check, the component
 * disables itself.
 */
#include "common/ui/bindings/PropertyWatcher.h"

REGISTER_TYPE(PropertyWatcher);

void PropertyWatcher::OnEnable() {
    if (m_update == UpdateCondition::WhenActivated || m_forceUpdateOnEnable) UpdateTarget();
}

void PropertyWatcher::OnStart() {
    if (m_update != UpdateCondition::AtStart) return;
    UpdateTarget();
    SetEnabled(false);
}
