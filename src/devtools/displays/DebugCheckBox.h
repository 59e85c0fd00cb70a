#pragma once
#include "core/Engine.h"

// A check box that activates one of two objects, depending on whether it is checked.
class DebugCheckBox : public Component {
public:
    void SetChecked(bool checked);

private:
    Ref<Object> m_enabledObject, m_disabledObject;

    DESCRIBE(DebugCheckBox, Component, m_enabledObject, m_disabledObject, SetChecked)
};

// Marks a field that an editor shows but cannot change.
struct ShowOnlyAttribute {};
