#pragma once
#include "engine/graphics/assets/Material.h"
#include "run/environment/ShownZone.h"
#include "run/environment/WaterConfigurationSource.h"

// Shows the water of the current zone, with the colours for the time of day. Lives on the root object of each water
// scene.
class WaterConfiguration : public Component {
public:
    ENUMERATION(WaterType, highEnd, medEnd, lowEnd)

    std::string_view SurfaceName(int waterType) const; // empty if there is no such type

protected:
    void OnCreate() override;
    void OnStart() override { StartRoutine(Initialise()); }

private:
    struct Surface {
        Ref<Object> object;
        Ref<Material> material;
        bool isUnderside;
    };
    struct Look : WaterConfigurationSource::Look {
        Colour horizon;
    };

    void Event_ProcessWaterScenery();
    void Event_OnNewGameStarted();
    void Event_RequestNewTrackMidGame(ShownZone::Request request) { m_zone.HeadFor(request); }
    void Event_ResetTrackState() { m_zone.Reset(); }

    Routine Initialise();
    void FindSurfaces(std::string_view tag, bool areUndersides);
    Look LookOf(const TrackDatabase::ZoneInfo& zone, TimeOfDay time) const;
    void SwitchTo(TimeOfDay time);
    Routine Blend(Look from, float blendTime);
    void Apply(const Look& from, float share) const;

    // The names of the water surfaces. The index is a zone's waterType.
    std::vector<std::string> m_waterZoneNames{"Water Lagoon", "Water Lagoon",      "Water Lagoon",
                                              "Water Marsh",  "Water Lake",        "Water Ice",
                                              "Water Bog",    "Water Deprecated1", "Water Deprecated2"};

    Ref<WaterConfigurationSource> m_source; // null before Initialise
    std::vector<Surface> m_surfaces;
    std::vector<Ref<Material>> m_underWaterMaterials;
    ShownZone m_zone;
    Look m_target;
    Ref<Running> m_blendCoroutine;

    DESCRIBE(WaterConfiguration, Component, m_waterZoneNames)
};
