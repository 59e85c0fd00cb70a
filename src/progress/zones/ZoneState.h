#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

// What changes about a zone while its record in the TrackDatabase stays as it was authored. The ProgressionManager
// unlocks, the server's tuning opens.
struct ZoneState {
    static ZoneState& Of(TrackZone id) { return Shared<std::map<TrackZone, ZoneState>>()[id]; }
    // For the player. None is before the ProgressionManager has told.
    static bool IsUnlocked(TrackZone id) { return Of(id).isUnlocked.value_or(false); }

    std::optional<bool> isUnlocked; // none: as authored
    bool trackAvailable = true;     // as the server last said
};
