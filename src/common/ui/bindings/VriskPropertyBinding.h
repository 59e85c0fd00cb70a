#pragma once
#include "common/ui/bindings/PropertyWatcher.h"
#include "common/ui/bindings/VriskPropertyReference.h"
#include "core/Engine.h"

// Copies one member into another: how a widget comes to show a value of its screen.
class VriskPropertyBinding : public PropertyWatcher {
public:
    void Connect(VriskPropertyReference from, VriskPropertyReference to);
    void UpdateTarget() override;
    const VriskPropertyReference& Source() const { return source; }
    const VriskPropertyReference& Target() const { return target; }

protected:
    void OnStart() override;

private:
    VriskPropertyReference source, target;

    // Both ends as the last copy left them: while neither changes there is nothing to convert.
    Value m_sourceValue, m_targetValue;
    bool m_copied = false;

    DESCRIBE(VriskPropertyBinding, PropertyWatcher, source, target)
};
