#include "run/hud/display/HudContent_PickupTimers.h"
#include "run/powerups/monitors/MagnetMonitor.h"
#include "run/powerups/monitors/ShieldMonitor.h"
#include "run/powerups/monitors/X2PickupMonitor.h"

REGISTER_TYPE(HudContent_PickupTimers);

void HudContent_PickupTimers::OnUpdate() {
    m_magnet.Show(MagnetMonitor::Instance()->TimeShareLeft());
    m_shield.Show(ShieldMonitor::Instance()->TimeShareLeft());
    m_doubleScore.Show(X2PickupMonitor::Instance()->TimeShareLeft());
}

void HudContent_PickupTimers::Dial::Show(float timeShare) const {
    root->SetActive(timeShare > 0);
    fill->SetFill(timeShare);
}
