#pragma once
#include "common/ui/bindings/PropertyWatcher.h"
#include "common/ui/bindings/VriskPropertyReference.h"
#include "core/Engine.h"

#include <vector>

// Makes a list of calls when an enumeration changes: the first list for its lowest member, and so on.
class ExecuteOnStateValue : public PropertyWatcher {
public:
    void UpdateTarget() override;

private:
    VriskPropertyReference m_source;
    std::vector<CallbackList<>> m_onState;
    CallbackList<> m_onExecuteState; // before any of them

    Value m_currentValue;

    DESCRIBE(ExecuteOnStateValue, PropertyWatcher, m_source, m_onState, m_onExecuteState)
};
