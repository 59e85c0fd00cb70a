#include "run/powerups/monitors/MagnetMonitor.h"
#include "run/powerups/monitors/RushMonitor.h"
#include "run/powerups/monitors/ShieldMonitor.h"

REGISTER_TYPE(MagnetMonitor);

const PickupMonitor::Kind& MagnetMonitor::GetKind() const {
    using enum PlayerStats::StatNames;
    static constexpr Kind kind{PowerUpType::Magnet,
                               "OnMagnetPickupActivated",
                               "OnMagnetPickupDeactivated",
                               {PowerMagnetsPicked_Total, PowerMagnetsPicked_Session, PowerMagnetsPicked_Run}};
    return kind;
}

bool MagnetMonitor::IsRunnerAttracting() { return IsMagnetised() || RushMonitor::IsRushing(); }

void MagnetMonitor::OnStart() {
    PickupMonitor::OnStart();
    // High priority: a shield protects the magnet, so check for the shield before the ShieldMonitor ends it.
    EventDispatch::RegisterInterest("OnZoltStumble", this, &MagnetMonitor::Event_OnZoltStumble,
                                    EventDispatch::Priority::High);
}

bool MagnetMonitor::IsPaused() const { return InSpring() || RushMonitor::IsRushing(); }

void MagnetMonitor::Event_OnZoltStumble() {
    if (!ShieldMonitor::IsShielded()) EndMagnet();
}
