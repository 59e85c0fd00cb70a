#pragma once
#include "common/messages/TrackZone.h"
#include "core/Engine.h"

// The parts of a zone's state that change during the game. What never changes is in the TrackDatabase.
struct ZoneState {
    static ZoneState& Of(TrackZone id) { return Shared<std::map<TrackZone, ZoneState>>()[id]; }
    static bool IsUnlocked(TrackZone id) { return Of(id).isUnlocked.value_or(false); }

    std::optional<bool> isUnlocked; // nullopt until the ProgressionManager has set it
    bool trackAvailable = true;     // set by the server's tuning data
};
