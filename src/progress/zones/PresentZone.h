#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

// The zone whose track was laid last, for whoever needs no track. The TrackGenerator tells.
class PresentZone {
public:
    static bool IsLaid() { return Shared<PresentZone>().m_isLaid; }
    static TrackZone ID() { return Shared<PresentZone>().m_id; }
    static void SetLaid(TrackZone id) {
        Shared<PresentZone>().m_isLaid = true;
        Shared<PresentZone>().m_id = id;
    }

    // From the player's way into the builder until his way home. Then a reset loads the zone for its site, and lays no
    // track. The ZoneCarouselOverlay tells.
    static bool BuilderMenuOpen() { return Shared<PresentZone>().m_builderMenuOpen; }
    static void SetBuilderMenuOpen(bool open) { Shared<PresentZone>().m_builderMenuOpen = open; }

private:
    TrackZone m_id = TrackZone::Saltmere;
    bool m_isLaid = false, m_builderMenuOpen = false;
};
