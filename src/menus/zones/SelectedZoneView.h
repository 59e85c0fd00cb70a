#pragma once

#include "core/Engine.h"
#include <vector>

// Has one object for each zone, and shows only the object for the zone in which the next run starts.
class SelectedZoneView : public Component {
protected:
    void OnEnable() override { ShowZone(); }
    void OnLateUpdate() override;

private:
    void ShowZone();

    // Indexed by TrackZone. Zones beyond the end of the list use the first object.
    std::vector<Ref<Object>> m_views;

    DESCRIBE(SelectedZoneView, Component, m_views)
};
