#include "run/hud/display/HudContent_PowerUpsKanvu.h"
#include "common/events/EventDispatch.h"
#include "common/ui/motion/QVOnEnablePop.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/tutorial/TutorialProgress.h"

REGISTER_TYPE(HudContent_PowerUpsKanvu);

void HudContent_PowerUpsKanvu::Initialise() {
    m_superHeadStartCount =
        PowerUpsInventory::GetPowerUpCount(PowerUpType::SuperHeadStart, Carousel::FrontCharacterID());
    m_headStartCount = PowerUpsInventory::GetPowerUpCount(PowerUpType::HeadStart, Carousel::FrontCharacterID());
    const bool offers = PowerUpsAvailable() && !TutorialProgress::IsTrackTutorialEnabled();
    m_isHeadstartSuper = offers && m_superHeadStartCount > 0;
    m_isHeadstartRegular = offers && !m_isHeadstartSuper;

    m_powerupDisplay->GetObject().SetActive(false);
    if (offers) m_powerupDisplay->Pop();
}

void HudContent_PowerUpsKanvu::Hide(bool runnerDead) {
    m_isHeadstartSuper = m_isHeadstartRegular = false;
    if (!runnerDead) return m_powerupDisplay->UnPop();
    m_powerupDisplay->GetObject().SetActive(false);
    Action_OnPowerUpDisplayDone();
}

void HudContent_PowerUpsKanvu::Action_OnPowerUpDisplayDone() { EventDispatch::GenerateEvent("OnPowerUpDisplayDone"); }
