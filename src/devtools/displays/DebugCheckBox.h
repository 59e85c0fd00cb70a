#pragma once
#include "core/Engine.h"

// The two looks of a flag on a drawn screen.
class DebugCheckBox : public Component {
public:
    void SetChecked(bool checked);

private:
    Ref<Object> m_enabledObject, m_disabledObject; // authored

    DESCRIBE(DebugCheckBox, Component, m_enabledObject, m_disabledObject, SetChecked)
};

// Tells an editor that a field is only there to be looked at.
struct ShowOnlyAttribute {};
