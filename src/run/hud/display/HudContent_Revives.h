#pragma once
#include "core/systems/MonoSingleton.h"

class QVSlideAnimator;

// Shows for a moment, at the beginning of a run, that the player owns a free revive for this character. Part of the
// HUD.
class HudContent_Revives : public MonoSingleton<HudContent_Revives> {
public:
    void Initialise();

private:
    Routine ShowDisplay();

    Ref<QVSlideAnimator> m_revivesDisplay;
    float m_displayTime = 2;

    DESCRIBE(HudContent_Revives, MonoSingleton<HudContent_Revives>, m_revivesDisplay, m_displayTime)
};
