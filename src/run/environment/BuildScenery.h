#pragma once
#include "core/systems/HasInstance.h"
#include "run/environment/Scenery.h"
#include "run/environment/ShownZone.h"

// Draws the zone's distant decoration around the runner, without objects. Lives in the optional scene of the scenery.
class BuildScenery : public Component, public HasInstance<BuildScenery> {
public:
    ENUMERATION(EnvironmentEffect, Coral, Clouds)

    std::size_t Count() const { return m_scenery.size(); }
    const Scenery& GetScenery(int index) const { return m_scenery.at(index); }
    const Scenery* ShownScenery() const;             // none in a zone without
    std::vector<Ref<Material>> GetMaterials() const; // of what lies under water
    bool HasReportedToWater() const { return m_reported; }
    // In place of the runner: for flights.
    void Follow(Ref<Object> centre) { m_followed = centre; }

protected:
    void OnCreate() override { s_instance = this; }
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void Event_RequestNewTrackMidGame(ShownZone::Request request) { m_zone.HeadFor(request); }
    void ReturnToStartZone() { m_zone.Reset(); }
    void Draw(const Scenery& scenery, Vector3 centre);

    std::vector<Scenery> m_scenery; // by a zone's effect type
    Shader m_shader = Shader::None; // with one, the water is told of its materials

    ShownZone m_zone;
    Ref<Object> m_followed;
    bool m_reported = false;
    ShaderValues m_materialBlock;

    DESCRIBE(BuildScenery, Component, m_scenery, m_shader)
};
