#pragma once
#include "run/track/generation/TrackGenerator.h"

// Stores which zone is shown. Light, sky, water, scenery and music each have their own ShownZone, because they return
// to the start zone at different moments.
class ShownZone {
public:
    using Request = TrackGenerator::MidGameNewTrackRequest;

    void HeadFor(const Request& request) { m_nextZone = request.destination; }
    void Reset() { m_nextZone = -1; }
    bool IsStartZone() const { return m_nextZone == -1; }

    // Returns the index of the zone that is shown now, or -1 if there is no TrackGenerator.
    int Index() const;
    // Returns the settings of the zone that is shown now, or null if no zone is shown.
    const TrackDatabase::ZoneInfo* Record() const;

private:
    int m_nextZone = -1;
};
