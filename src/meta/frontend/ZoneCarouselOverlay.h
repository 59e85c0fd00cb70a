#pragma once
#include "common/events/EventDispatch.h"
#include "run/track/zones/TrackDatabaseAccessor.h"

// Lets the player choose the zone in which a run starts.
// Stand-in: it is no overlay yet; the main menu steps through the zones that can be played.
class ZoneCarouselOverlay {
public:
    static void Initialise() { TrackDatabaseAccessor::Instance()->SetStartZone(0); }
    static TrackZone GetSelectedZone() { return TrackZone(TrackDatabaseAccessor::Instance()->OriginalTrackIndex()); }
    static void SetSelectedZone(TrackZone zone) { TrackDatabaseAccessor::Instance()->SetStartZone(int(zone)); }
    // To the next or the previous one, round and round, and lays its track.
    static void Step(int direction) {
        const int count = int(TrackDatabaseAccessor::Instance()->Database().Zones().size());
        int zone = int(GetSelectedZone());
        for (int tried = 1; tried < count; ++tried) {
            zone = (zone + direction + count) % count;
            if (!TrackDatabaseAccessor::Instance()->IsZonePlayable(zone)) continue;
            SetSelectedZone(TrackZone(zone));
            return EventDispatch::GenerateEvent("ResetTrackState");
        }
    }
    static bool BuilderMenuOpen() { return false; }
};
