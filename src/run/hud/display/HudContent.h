#pragma once
#include "core/Engine.h"

// Sends "OnHudContentLoaded" when the HUD starts. HudInitialized() returns true once all systems that the HUD needs
// have been created. Part of the HUD.
class HudContent : public Component {
public:
    bool HudInitialized() const { return m_hudInitialized; }

protected:
    void OnStart() override;

private:
    Routine WaitForServices();

    bool m_hudInitialized = false;

    DESCRIBE(HudContent, Component, HudInitialized)
};
