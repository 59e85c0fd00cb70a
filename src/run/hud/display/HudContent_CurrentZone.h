#pragma once
#include "core/Engine.h"

// Names the zone when the runner arrives in it. The banner plays its clip when it is activated. Lives on the HUD.
// Stand-in: it does not wait for the end of a boss battle, nor follow a change of the language.
class HudContent_CurrentZone : public Component {
public:
    void ShowNewZoneText();

protected:
    void OnStart() override;

private:
    void Event_OnNewGameHudShown();

    Ref<Object> m_banner;          // authored
    std::string m_currentZoneName; // bound
    int m_lastZone = -1;

    DESCRIBE(HudContent_CurrentZone, Component, m_banner, m_currentZoneName)
};
