#pragma once
#include "core/systems/MonoSingleton.h"

class QVSlideAnimator;

// Tells for a moment, as a run begins, that the character has a free revive. Lives on the HUD.
class HudContent_Revives : public MonoSingleton<HudContent_Revives> {
public:
    void Initialise();

private:
    Routine ShowDisplay();

    // Authored
    Ref<QVSlideAnimator> m_revivesDisplay;
    float m_displayTime = 2;

    DESCRIBE(HudContent_Revives, MonoSingleton<HudContent_Revives>, m_revivesDisplay, m_displayTime)
};
