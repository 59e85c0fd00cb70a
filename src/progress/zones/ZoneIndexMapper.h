#pragma once
#include "common/messages/TrackZone.h"
#include "core/systems/MonoSingleton.h"

// The order in which the menus show the available zones, locked or not. Lives in the global scene.
class ZoneIndexMapper : public MonoSingleton<ZoneIndexMapper> {
public:
    static constexpr TrackZone defaultZone = TrackZone::Saltmere;

    // Returns the zone at this position in the menus, or defaultZone if the position is invalid.
    TrackZone GetMappedZoneIndex(int position) const;
    int GetMappedZoneIndexAsInt(int position) const { return int(GetMappedZoneIndex(position)); }
    // Returns the zone's position in the menus, from 0. Also returns 0 if the menus don't show the zone.
    int GetUnmappedZoneIndex(TrackZone zone) const;
    void RefreshMapping();

protected:
    void OnCreate() override;
    void OnStart() override { RefreshMapping(); }

private:
    std::vector<TrackZone> m_zoneOrder;

    DESCRIBE(ZoneIndexMapper, MonoSingleton<ZoneIndexMapper>)
};
