#include "run/powerups/monitors/X2PickupMonitor.h"

REGISTER_TYPE(X2PickupMonitor);

const PickupMonitor::Kind& X2PickupMonitor::GetKind() const {
    using enum PlayerStats::StatNames;
    static constexpr Kind kind{PowerUpType::X2Multiplier,
                               "OnX2PickupActivated",
                               "OnX2PickupDeactivated",
                               {PowerX2Picked_Total, PowerX2Picked_Session, PowerX2Picked_Run}};
    return kind;
}
