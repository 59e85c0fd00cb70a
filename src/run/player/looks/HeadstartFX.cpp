#include "run/player/looks/HeadstartFX.h"
#include "run/powerups/monitors/HeadstartMonitor.h"

REGISTER_TYPE(HeadstartFX);

void HeadstartFX::OnUpdate() {
    Follow(HeadstartMonitor::IsHeadstarting(), HeadstartMonitor::IsHeadstartNearlyFinished());
}
