#pragma once
#include "core/Engine.h"

// Hides debug panels. Nothing shows them again.
class DebugPanelToggler : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Event_OnDebugPanelToggle() { m_display = false; }

    // Content files can bind the visibility of a debug panel to this value.
    bool m_display = true;

    DESCRIBE(DebugPanelToggler, Component, m_display)
};
