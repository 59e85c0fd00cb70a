#pragma once
#include "run/track/generation/TrackGenerator.h"

// The zone whose light, sky, water and music are due: the one in which runs start, or the one that a spring has asked
// for, long before its track is laid. Each of them keeps its own, for they return to the start at different moments.
class ShownZone {
public:
    using Request = TrackGenerator::MidGameNewTrackRequest;

    void HeadFor(const Request& request) { m_nextZone = request.destination; }
    void Reset() { m_nextZone = -1; }
    bool IsStartZone() const { return m_nextZone == -1; }

    // -1 and none without a track generator; also none for an index that is no zone.
    int Index() const;
    const TrackDatabase::ZoneInfo* Record() const;

private:
    int m_nextZone = -1;
};
