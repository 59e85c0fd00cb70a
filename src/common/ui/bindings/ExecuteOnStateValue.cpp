/*
 * Watches an enumeration and, at each change, calls the general callback list and then the list
 * for the new value.
 */
#include "common/ui/bindings/ExecuteOnStateValue.h"
#include <algorithm>

REGISTER_TYPE(ExecuteOnStateValue);

void ExecuteOnStateValue::UpdateTarget() {
    if (!m_source.IsValid() || !m_source.Refresh(m_currentValue)) return;
    const Shape* shape = m_source.GetPropertyType();
    if (!shape || !shape->enumeration) return;

    const auto members = shape->enumeration().Members();
    const int value = m_currentValue.As<int>().value_or(0);
    // Lists are chosen by position, not by value: with members 0, 5 and 9, the value 5 calls
    // m_onState[1].
    const std::size_t place = std::ranges::find(members, value, &Enumeration::Member::value) - members.begin();
    if (place >= std::min(members.size(), m_onState.size())) return;
    m_onExecuteState();
    m_onState[place]();
}
