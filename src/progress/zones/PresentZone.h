#pragma once
#include "common/messages/TrackZone.h"
#include "core/Engine.h"

// Remembers the zone of the newest track. The TrackGenerator sets the zone, so that code without access to the track
// can ask for it here.
class PresentZone {
public:
    static bool IsLaid() { return Shared<PresentZone>().m_isLaid; }
    static TrackZone ID() { return Shared<PresentZone>().m_id; }
    static void SetLaid(TrackZone id) {
        Shared<PresentZone>().m_isLaid = true;
        Shared<PresentZone>().m_id = id;
    }

    // True while the builder is open or opening. During that time, "ResetTrackState" loads a zone's building site
    // instead of a new track.
    static bool BuilderMenuOpen() { return Shared<PresentZone>().m_builderMenuOpen; }
    static void SetBuilderMenuOpen(bool open) { Shared<PresentZone>().m_builderMenuOpen = open; }

private:
    TrackZone m_id = TrackZone::Saltmere;
    bool m_isLaid = false, m_builderMenuOpen = false;
};
