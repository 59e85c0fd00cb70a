#pragma once
#include "core/systems/MonoSingleton.h"

class QVOnEnablePop;

// Offers a head start at the beginning of a run, if the player owns one for this character. The offer disappears after
// some seconds.
class HudContent_PowerUpsKanvu : public MonoSingleton<HudContent_PowerUpsKanvu> {
public:
    void Initialise();
    bool PowerUpsAvailable() const { return m_superHeadStartCount > 0 || m_headStartCount > 0; }
    void Hide(bool runnerDead);

    // Called when the offer of a head start has disappeared. Shows the boost meter.
    void Action_OnPowerUpDisplayDone();

private:
    Ref<QVOnEnablePop> m_powerupDisplay;

    // Which of the two head start buttons the HUD shows
    bool m_isHeadstartSuper = false, m_isHeadstartRegular = false;
    int m_superHeadStartCount = 0, m_headStartCount = 0;

    DESCRIBE(HudContent_PowerUpsKanvu, MonoSingleton<HudContent_PowerUpsKanvu>, m_powerupDisplay, m_isHeadstartSuper,
             m_isHeadstartRegular, m_superHeadStartCount, m_headStartCount, Action_OnPowerUpDisplayDone)
};
