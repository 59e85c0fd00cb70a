#pragma once
#include "common/messages/Enumerations.h"
#include "core/systems/MonoSingleton.h"

// The order in which the menus show the available zones, locked or not. Lives in the global scene.
class ZoneIndexMapper : public MonoSingleton<ZoneIndexMapper> {
public:
    static constexpr TrackZone defaultZone = TrackZone::Saltmere;

    TrackZone GetMappedZoneIndex(int position) const; // the default zone, where there is none
    int GetMappedZoneIndexAsInt(int position) const { return int(GetMappedZoneIndex(position)); }
    int GetUnmappedZoneIndex(TrackZone zone) const; // its position; 0 for one that is not available
    void RefreshMapping();

protected:
    void OnCreate() override;
    void OnStart() override { RefreshMapping(); }

private:
    std::vector<TrackZone> m_zoneOrder;

    DESCRIBE(ZoneIndexMapper, MonoSingleton<ZoneIndexMapper>)
};
