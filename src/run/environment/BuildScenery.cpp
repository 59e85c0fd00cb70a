#include "run/environment/BuildScenery.h"
#include "common/events/EventDispatch.h"
#include "engine/device/Window.h"
#include "engine/graphics/renderers/LooseDraws.h"
#include "run/lanes/WorldCollector.h"
#include "run/player/Zolt.h"
#include "run/track/zones/ZoneInfo.h"

REGISTER_TYPE(BuildScenery);

void BuildScenery::OnStart() {
    m_reported = m_shader != Shader::None;
    if (m_reported) EventDispatch::GenerateEvent("ProcessWaterScenery");
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this, &BuildScenery::Event_RequestNewTrackMidGame);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &BuildScenery::ReturnToStartZone);
    EventDispatch::RegisterInterest("ResetTrackState", this, &BuildScenery::ReturnToStartZone);
    WorldCollector::MarkAsMovable(GetObject());
}

const Scenery* BuildScenery::ShownScenery() const {
    const TrackDatabase::ZoneInfo* zone = m_zone.Record();
    if (!zone || !zone->hasScenery || std::size_t(zone->effectType) >= m_scenery.size()) return nullptr;
    return &m_scenery[zone->effectType];
}

std::vector<Ref<Material>> BuildScenery::GetMaterials() const {
    std::vector<Ref<Material>> materials;
    for (const Scenery& scenery : m_scenery)
        if (scenery.m_underWater && scenery.m_material) materials.push_back(scenery.m_material);
    return materials;
}

void BuildScenery::OnLateUpdate() {
    if (!Window::FrameIsDrawn()) return;
    const Ref<Object> followed = m_followed ? m_followed : Zolt::MeshTransform();
    const Scenery* scenery = ShownScenery();
    if (!followed || !scenery || !scenery->m_material) return;
    const Vector3 position = followed->Position();
    Draw(*scenery, {position.x, TrackGenerator::Instance()->CurrentTrackHeight(), position.z});
}

void BuildScenery::Draw(const Scenery& scenery, Vector3 centre) {
    const Colour colour = scenery.m_material->GetColour();
    for (int index = 0; index < scenery.ObjectCount(); ++index) {
        const Scenery::Placement place = scenery.Place(index, centre);
        if (place.opacity <= 0 || place.meshIndex >= std::ssize(scenery.m_meshes)) continue;
        m_materialBlock.SetColour(colourProperty, colour.WithAlpha(place.opacity));
        DrawMesh(scenery.m_meshes[place.meshIndex], scenery.m_material,
                 MakeMatrix(place.position, place.rotation, scenery.m_objectScale), scenery.SceneLayer(),
                 &m_materialBlock);
    }
}
