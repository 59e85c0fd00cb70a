#pragma once
#include "core/Engine.h"

// The flag to which read-outs on top of the game bind their visibility. It is off while this component is enabled.
class DebugPanelToggler : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Event_OnDebugPanelToggle() { m_display = false; }

    bool m_display = true;

    DESCRIBE(DebugPanelToggler, Component, m_display)
};
