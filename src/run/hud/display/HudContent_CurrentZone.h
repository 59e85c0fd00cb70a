#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"
#include "run/track/objects/SpringType.h"

// Shows the name of a zone when the runner lands in it, except in boss battles and in the tutorial. Part of the HUD.
class HudContent_CurrentZone : public MonoSingleton<HudContent_CurrentZone> {
public:
    void ShowNewZoneText();
    void RefreshLocalisations();

protected:
    void OnStart() override;
    void OnDisable() override { m_currentZoneAlpha = 0; }

private:
    Routine ShowBanner();
    Routine FadeTo(float alpha);

    void Event_ResetGameState(AppMode);
    void Event_OnHudVisible(bool visible);
    void Event_OnBossBattlePhaseStart(int phase);
    void Event_OnSpringStart(SpringType) { m_springPaused = true; }
    void Event_OnSpringDescent(float /*time*/) { m_springPaused = false; }

    float m_initialDelay = 1, m_fadeDuration = 0.5f, m_displayDuration = 2;

    // Read by the HUD's labels through VriskPropertyBindings
    std::string m_currentZoneName;
    float m_currentZoneAlpha = 0;

    bool m_hudVisible = false, m_isBoss = false, m_springPaused = false;
    int m_lastZone = -1;

    DESCRIBE(HudContent_CurrentZone, MonoSingleton<HudContent_CurrentZone>, m_initialDelay, m_fadeDuration,
             m_displayDuration, m_currentZoneName, m_currentZoneAlpha)
};
