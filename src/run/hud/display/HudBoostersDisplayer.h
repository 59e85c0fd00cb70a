#pragma once
#include "core/Engine.h"

// Switches its object off in a run without boosters. It belongs on the panel that HudContent_BoostersKanvu shows, for
// nothing else switches the object on again.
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
