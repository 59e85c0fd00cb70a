/*
 * Copies source to target at the first check where both are valid, and later when either has
 * changed, so a target changed elsewhere is overwritten.
 */
#include "common/ui/bindings/VriskPropertyBinding.h"

REGISTER_TYPE(VriskPropertyBinding);
DOWNLOADABLE(VriskPropertyBinding);

void VriskPropertyBinding::Connect(VriskPropertyReference from, VriskPropertyReference to) {
    source = std::move(from);
    target = std::move(to);
    m_copied = false;
}

void VriskPropertyBinding::OnStart() {
    UpdateTarget();
    PropertyWatcher::OnStart();
}

void VriskPropertyBinding::UpdateTarget() {
    if (!source.IsValid() || !target.IsValid()) return;
    const bool sourceChanged = source.Refresh(m_sourceValue);
    if (m_copied && !sourceChanged && !target.Refresh(m_targetValue)) return;
    m_copied = true;
    target.Set(m_sourceValue);
    // Reads back what the target now contains; otherwise the next check would take this copy for a
    // change.
    target.Refresh(m_targetValue);
}
