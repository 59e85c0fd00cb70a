#pragma once
#include "common/messages/Enumerations.h"

// Knows which zones the player has reached.
// Stand-in: the first two, from the start.
class ProgressionManager {
public:
    static int GetAvailableZonesCount() { return 2; }
    static TrackZone GetAvailableZoneByIndex(int index) { return TrackZone(index); }
    static bool IsZoneAvailable(int zoneIndex) { return zoneIndex >= 0 && zoneIndex < GetAvailableZonesCount(); }
    static bool ProgressionDataExistsForZone(TrackZone) { return true; }
};
