/*
 * Sets the display value to false when enabled and at each toggle event, which it receives only
 * while enabled.
 */
#include "spare/devtools/displays/DebugPanelToggler.h"
#include "common/events/EventDispatch.h"

REGISTER_TYPE(DebugPanelToggler);

void DebugPanelToggler::OnEnable() {
    m_display = false;
    EventDispatch::RegisterInterest("OnDebugPanelToggle", this, &DebugPanelToggler::Event_OnDebugPanelToggle);
}

void DebugPanelToggler::OnDisable() { EventDispatch::UnregisterAllInterest(this); }
