#pragma once
#include "common/ui/bindings/PropertyWatcher.h"
#include "common/ui/bindings/VriskPropertyReference.h"
#include "core/Engine.h"
#include <vector>

// Watches an enumeration, and calls functions when the value changes. m_onState contains one list of functions for each
// value, starting with the lowest.
class ExecuteOnStateValue : public PropertyWatcher {
public:
    void UpdateTarget() override;

private:
    VriskPropertyReference m_source;
    std::vector<CallbackList<>> m_onState;
    CallbackList<> m_onExecuteState; // called when the watched value changes, before the functions in m_onState

    Value m_currentValue;

    DESCRIBE(ExecuteOnStateValue, PropertyWatcher, m_source, m_onState, m_onExecuteState)
};
