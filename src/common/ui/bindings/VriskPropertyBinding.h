#pragma once
#include "common/ui/bindings/PropertyWatcher.h"
#include "common/ui/bindings/VriskPropertyReference.h"
#include "core/Engine.h"

// Copies one member to another, for example a value of a screen to the widget that shows it.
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

    // Values of `source` and `target` after the latest copy. The next copy is made when one of these values has
    // changed.
    Value m_sourceValue, m_targetValue;
    bool m_copied = false;

    DESCRIBE(VriskPropertyBinding, PropertyWatcher, source, target)
};
