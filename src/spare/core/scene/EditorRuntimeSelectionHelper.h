#pragma once
#include "core/Engine.h"

// The mouse button and keys with which a developer's tool picks objects in a running scene. It does nothing itself.
class EditorRuntimeSelectionHelper : public Component {
private:
    int m_mouseButton = 1;
    std::string m_holdToSelectUI = "Left Ctrl", m_holdToSelect3D = "Left Alt";

    DESCRIBE(EditorRuntimeSelectionHelper, Component, m_mouseButton, m_holdToSelectUI, m_holdToSelect3D)
};
