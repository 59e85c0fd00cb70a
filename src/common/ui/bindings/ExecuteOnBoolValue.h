#pragma once
#include "common/ui/bindings/PropertyWatcher.h"
#include "common/ui/bindings/VriskPropertyReference.h"
#include "core/Engine.h"

#include <optional>

// Makes one of two lists of calls when a flag changes, and at its first look after each activation.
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
    std::optional<bool> m_currentValue; // that it last acted on

    DESCRIBE(ExecuteOnBoolValue, PropertyWatcher, m_source, m_onTrue, m_onFalse)
};
