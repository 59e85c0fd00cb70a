#pragma once
#include "core/Engine.h"

// Announces the HUD with "OnHudContentLoaded", and tells when all that it shows exists. Lives on the HUD.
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
