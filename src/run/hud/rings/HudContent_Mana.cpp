#include "run/hud/rings/HudContent_Mana.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(HudContent_Mana);

void HudContent_Mana::CheckItemsToRelease() {
    const int gained = RingStorage::HeldRings() - m_previousItemCount;
    m_previousItemCount = RingStorage::HeldRings();
    // Zolt::Tracker() is null while no character is loaded.
    if (gained <= 0 || !Zolt::Tracker() || Zolt::IsBoosting()) return;
    // The ring counter is hidden in the tutorial, and busy with other animations during a spring jump.
    const bool hasCounter = FTUEManager::IsTrackTutorialComplete() && !Zolt::Tracker()->IsSpringJumping();
    if (hasCounter) m_itemsToRelease = float(std::min(m_poolSize, gained));
}

// Makes the image fly in a straight line. The base class moves images along ellipses, so this sets the ellipse's width
// to 0.
void HudContent_Mana::BuildTrajectory(PoolEntry& entry) const {
    const Vector3 way = entry.m_destiny - entry.m_origin;
    entry.m_center = entry.m_origin + way / 2.0f;
    entry.m_a = -std::hypot(way.x, way.y) / 2;
    entry.m_b = 0;
    entry.m_phi = std::atan2(way.y, way.x);
    entry.m_speed = m_travelSpeed * pi;
}
