#pragma once
#include "progress/levels/ProgressionManager.h"
#include "progress/levels/XpSystem.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "run/track/zones/ZoneInfo.h"

constexpr int zoneCount = int(TrackZone::Deprecated1); // all later values are retired zones

// Unlocks every zone, that of live events too. Call it after the boot.
inline void UnlockAllZones() {
    ProgressionManager::Instance()->SetEventZoneAvailable(TrackZone::Fungmoor, true);
    XpSystem::AwardXp(XpSystem::GetAbsoluteThresholdForLevel(XpSystem::GetMaxLevel()), "Debug", /*saveData=*/false,
                      /*skipLevelUpSequence=*/true);
}

// Leaves only Saltmere and Temple unlocked, so that every change of zone leads to the other one.
inline void UnlockTwoZones() {
    UnlockAllZones();
    TrackDatabaseAccessor& zones = *TrackDatabaseAccessor::Instance();
    for (TrackDatabase::ZoneInfo& zone : zones.Database().Zones().subspan(2)) zone.Lock();
    zones.CheckTrackAvailability();
}
