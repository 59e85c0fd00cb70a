#include "progress/zones/ZoneIndexMapper.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "progress/levels/ProgressionManager.h"

REGISTER_TYPE(ZoneIndexMapper);

void ZoneIndexMapper::OnCreate() {
    MonoSingleton::OnCreate();
    EventDispatch::RegisterInterest("AvailableZonesUpdated", this, &ZoneIndexMapper::RefreshMapping);
}

TrackZone ZoneIndexMapper::GetMappedZoneIndex(int position) const {
    return position >= 0 && position < std::ssize(m_zoneOrder) ? m_zoneOrder[position] : defaultZone;
}

int ZoneIndexMapper::GetUnmappedZoneIndex(TrackZone zone) const {
    const auto found = std::ranges::find(m_zoneOrder, zone);
    return found == m_zoneOrder.end() ? 0 : int(found - m_zoneOrder.begin());
}

void ZoneIndexMapper::RefreshMapping() {
    m_zoneOrder.clear();
    for (int i = 0; i < ProgressionManager::GetAvailableZonesCount(); ++i)
        m_zoneOrder.push_back(ProgressionManager::GetAvailableZoneByIndex(i));
    for (int zone = 0; zone < int(TrackZone::Deprecated1); ++zone) // deprecated zones need no data
        if (!ProgressionManager::ProgressionDataExistsForZone(TrackZone(zone)))
            QVOutput::LogWarning(
                "No data exists for: {0} Have you intentionally removed this data from the ProgressionManager?",
                NameOf(TrackZone(zone)));
}
