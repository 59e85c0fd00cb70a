#pragma once

#include "core/Engine.h"

// Marks the options page's button for the controls of mouse and keyboard.
class SettingsControlsDisplayer : public Component {
    Ref<Object> m_mouseKeyboardControlsButton; // authored

    DESCRIBE(SettingsControlsDisplayer, Component, m_mouseKeyboardControlsButton)
};
