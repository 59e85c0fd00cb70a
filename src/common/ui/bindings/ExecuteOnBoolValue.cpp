/*
 * Turns a watched flag into a call of one of two callback lists.
 */
#include "common/ui/bindings/ExecuteOnBoolValue.h"

REGISTER_TYPE(ExecuteOnBoolValue);

void ExecuteOnBoolValue::OnEnable() {
    m_currentValue.reset();
    PropertyWatcher::OnEnable();
}

void ExecuteOnBoolValue::OnStart() {
    m_currentValue.reset();
    PropertyWatcher::OnStart();
}

void ExecuteOnBoolValue::UpdateTarget() {
    // After a reset, an unchanged source is still evaluated, so that enabling calls a list again.
    if (!m_source.Refresh(m_seen) && m_currentValue) return;
    const std::optional<bool> value = m_seen.As<bool>();
    if (!value || value == m_currentValue) return;
    m_currentValue = value;
    (*value ? m_onTrue : m_onFalse)();
}
