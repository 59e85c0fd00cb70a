#include "run/hud/display/HudContent_Revives.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "progress/characters/Carousel.h"
#include "progress/powerups/PowerUpsInventory.h"

REGISTER_TYPE(HudContent_Revives);

void HudContent_Revives::Initialise() {
    StopRoutines();
    m_revivesDisplay->GetObject().SetActive(false);
    if (PowerUpsInventory::GetPowerUpCount(PowerUpType::FreeRevive, Carousel::FrontCharacterID()) > 0)
        StartRoutine(ShowDisplay());
}

Routine HudContent_Revives::ShowDisplay() {
    m_revivesDisplay->GetObject().SetActive(true);
    m_revivesDisplay->SlideOn();
    co_await Seconds(m_displayTime);
    m_revivesDisplay->SlideOff();
    co_await Until([this] { return !m_revivesDisplay->IsSliding(); });
    m_revivesDisplay->GetObject().SetActive(false);
}
