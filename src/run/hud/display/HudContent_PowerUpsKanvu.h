#pragma once
#include "core/systems/MonoSingleton.h"

class QVOnEnablePop;

// Offers a head start as a run begins, if the character has one: the super one before the other. The offer leaves by
// itself, and its leaving must call Action_OnPowerUpDisplayDone, for the boost's bar waits for its place. Lives on the
// HUD.
class HudContent_PowerUpsKanvu : public MonoSingleton<HudContent_PowerUpsKanvu> {
public:
    void Initialise();
    bool PowerUpsAvailable() const { return m_superHeadStartCount > 0 || m_headStartCount > 0; }
    void Hide(bool runnerDead);

    void Action_OnPowerUpDisplayDone();

private:
    Ref<QVOnEnablePop> m_powerupDisplay; // authored

    // Bound
    bool m_isHeadstartSuper = false, m_isHeadstartRegular = false;
    int m_superHeadStartCount = 0, m_headStartCount = 0;

    DESCRIBE(HudContent_PowerUpsKanvu, MonoSingleton<HudContent_PowerUpsKanvu>, m_powerupDisplay, m_isHeadstartSuper,
             m_isHeadstartRegular, m_superHeadStartCount, m_headStartCount, Action_OnPowerUpDisplayDone)
};
