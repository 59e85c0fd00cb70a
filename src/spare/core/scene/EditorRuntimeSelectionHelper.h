#pragma once
#include "core/Engine.h"

// Settings of a developer tool that selects objects in a running scene: its mouse button and keys.
class EditorRuntimeSelectionHelper : public Component {
private:
    int m_mouseButton = 1;
    std::string m_holdToSelectUI = "Left Ctrl", m_holdToSelect3D = "Left Alt";

    DESCRIBE(EditorRuntimeSelectionHelper, Component, m_mouseButton, m_holdToSelectUI, m_holdToSelect3D)
};
