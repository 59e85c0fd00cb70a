#pragma once

#include "core/Engine.h"

// Has no effect. Exists only because the options page in the content files lists this component.
class SettingsControlsDisplayer : public Component {
    Ref<Object> m_mouseKeyboardControlsButton;

    DESCRIBE(SettingsControlsDisplayer, Component, m_mouseKeyboardControlsButton)
};
