#pragma once
#include "core/Engine.h"

// The two looks of a flag on a drawn screen. The developers' panel writes "yes" and "no" instead.
class DebugCheckBox : public Component {
    Ref<Object> m_enabledObject, m_disabledObject;

    DESCRIBE(DebugCheckBox, Component, m_enabledObject, m_disabledObject)
};

// Tells an editor that a field is only there to be looked at.
struct ShowOnlyAttribute {};
