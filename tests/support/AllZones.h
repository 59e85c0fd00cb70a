#pragma once
#include "progress/levels/ProgressionManager.h"
#include "progress/levels/XpSystem.h"
#include "run/track/zones/TrackDatabaseAccessor.h"

constexpr int zoneCount = int(TrackZone::Deprecated1); // the retired ones come last

// After the boot: the highest level, and the zone of live events too.
inline void UnlockAllZones() {
    ProgressionManager::Instance()->SetEventZoneAvailable(TrackZone::Fungmoor, true);
    XpSystem::AwardXp(XpSystem::GetAbsoluteThresholdForLevel(XpSystem::GetMaxLevel()), "Debug", /*saveData=*/false,
                      /*skipLevelUpSequence=*/true);
}

// Saltmere and Temple, so that a change of zone has one place to go.
inline void UnlockTwoZones() {
    UnlockAllZones();
    TrackDatabaseAccessor& zones = *TrackDatabaseAccessor::Instance();
    for (TrackDatabase::ZoneInfo& zone : zones.Database().Zones().subspan(2)) zone.Lock();
    zones.CheckTrackAvailability();
}
