#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

// What changes about a zone while its record in the TrackDatabase stays as it was authored. The ProgressionManager
// unlocks, the server's tuning opens.
struct ZoneState {
    static ZoneState& Of(TrackZone id) { return Shared<std::map<TrackZone, ZoneState>>()[id]; }

    std::optional<bool> isUnlocked; // none: as authored
    bool trackAvailable = true;     // as the server last said
};
