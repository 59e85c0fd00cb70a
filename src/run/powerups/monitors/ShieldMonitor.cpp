#include "run/powerups/monitors/ShieldMonitor.h"
#include "run/powerups/monitors/VriskMonitor.h"

REGISTER_TYPE(ShieldMonitor);

const PickupMonitor::Kind& ShieldMonitor::GetKind() const {
    using enum PlayerStats::StatNames;
    static constexpr Kind kind{PowerUpType::Shield,
                               "OnShieldPickupActivated",
                               "OnShieldPickupDeactivated",
                               {PowerShieldPicked_Total, PowerShieldPicked_Session, PowerShieldPicked_Run}};
    return kind;
}

void ShieldMonitor::OnStart() {
    PickupMonitor::OnStart();
    EventDispatch::RegisterInterest("OnZoltStumble", this, &ShieldMonitor::EndShielding, EventDispatch::Priority::Low);
}

bool ShieldMonitor::IsPaused() const { return InSpring() || VriskMonitor::IsVrisking(); }
