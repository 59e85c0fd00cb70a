#pragma once
#include "common/ui/bindings/PropertyWatcher.h"
#include "common/ui/bindings/VriskPropertyReference.h"
#include "core/Engine.h"
#include <optional>

// Calls m_onTrue or m_onFalse when a flag changes, and also once each time this component is enabled.
class ExecuteOnBoolValue : public PropertyWatcher {
public:
    void UpdateTarget() override;

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    VriskPropertyReference m_source;
    CallbackList<> m_onTrue, m_onFalse;

    Value m_seen;
    std::optional<bool> m_currentValue; // the value for which m_onTrue or m_onFalse was called most recently

    DESCRIBE(ExecuteOnBoolValue, PropertyWatcher, m_source, m_onTrue, m_onFalse)
};
