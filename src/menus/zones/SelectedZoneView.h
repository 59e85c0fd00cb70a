#pragma once

#include <vector>

#include "core/Engine.h"

// Shows, of one object for each zone, that of the zone in which the next run starts.
class SelectedZoneView : public Component {
protected:
    void OnEnable() override { ShowZone(); }
    void OnLateUpdate() override;

private:
    void ShowZone();

    std::vector<Ref<Object>> m_views; // authored, by zone; the first stands for all zones that have none

    DESCRIBE(SelectedZoneView, Component, m_views)
};
