#include "run/hud/rings/HudContent_Mana.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(HudContent_Mana);

void HudContent_Mana::CheckItemsToRelease() {
    const int gained = RingStorage::HeldRings() - m_previousItemCount;
    m_previousItemCount = RingStorage::HeldRings();
    if (gained <= 0 || !Zolt::Tracker() || Zolt::IsBoosting()) return; // a reset has taken him away
    // At a spring the counter is away, and banking and dance send rings of their own.
    const bool hasCounter = FTUEManager::IsTrackTutorialComplete() && !Zolt::Tracker()->IsSpringJumping();
    if (hasCounter) m_itemsToRelease = float(std::min(m_poolSize, gained));
}

// An ellipse without width: a straight way, slow at both ends.
void HudContent_Mana::BuildTrajectory(PoolEntry& entry) const {
    const Vector3 way = entry.m_destiny - entry.m_origin;
    entry.m_center = entry.m_origin + way / 2.0f;
    entry.m_a = -std::hypot(way.x, way.y) / 2;
    entry.m_b = 0;
    entry.m_phi = std::atan2(way.y, way.x);
    entry.m_speed = m_travelSpeed * pi;
}
