#pragma once
#include "core/Engine.h"

// Deactivates its object in a run without boosters. Use it only on the panel of HudContent_BoostersKanvu, which
// activates the panel again when it is needed.
class HudBoostersDisplayer : public Component {
public:
    static bool IsObjectNeeded();

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    Routine HideHUD();
    void Event_OnNewGameStarted();

    bool m_objectSurvives = false;

    DESCRIBE(HudBoostersDisplayer, Component)
};
