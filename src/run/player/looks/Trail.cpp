#include "run/player/looks/Trail.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/graphics/renderers/DrawList.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltRenderManager.h"

REGISTER_TYPE(Trail);

void Trail::Activate() {
    const Ref<Trail> trail = s_instance;
    if (trail && !std::exchange(trail->m_activated, true)) trail->m_trailPoints.clear();
}

void Trail::Deactivate() {
    if (const Ref<Trail> trail = s_instance) trail->m_activated = false;
}

void Trail::OnCreate() {
    if (!m_trailMaterial) return SetEnabled(false);
    s_instance = this;
    m_tube = Asset::Make<Mesh>("Trail");
    m_trailPoints.reserve(256);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &Trail::Event_OnZoltDeath);
}

void Trail::OnDestroy() {
    if (m_tube) m_tube->Destroy();
}

void Trail::OnLateUpdate() {
    if (!m_activated || !Zolt::Transform()) return;
    const Vector3 head = Zolt::Transform()->Position() + Direction::up * m_verticalOffset;
    if (m_trailPoints.empty() || !AboutEqual(head, m_trailPoints.back())) m_trailPoints.push_back(head);
}

void Trail::OnCameraDrawn(DrawList& list) {
    if (!m_activated || m_trailPoints.size() < 2 || !Zolt::RenderManager()) return;
    BuildTube(Zolt::RenderManager()->TrailColour());
    list.Add({.mesh = m_tube.Get(), .range = m_tube->Whole(), .material = m_trailMaterial.Get()});
}

void Trail::BuildTube(Colour colour) {
    MeshData& tube = m_tube->Edit();
    tube.Clear();
    const auto vertex = [&](Vector3 place, float fromHead) {
        return Vertex{.position = place,
                      .colour = ToColour32(colour.WithAlpha(colour.a * Clamp01(1 - fromHead / m_zeroAlphaDistance)))};
    };
    float length = 0;
    for (std::size_t i = m_trailPoints.size() - 1; i > 0 && length < m_zeroAlphaDistance; --i) {
        const Vector3 from = m_trailPoints[i], to = m_trailPoints[i - 1];
        const Quaternion along = LookRotation(to - from);
        const auto offset = [&](int side) {
            return along * FromEuler(0, 0, 360.0f * side / m_numberOfTubeSections) * Direction::up * m_tubeRadius;
        };
        const float next = length + Distance(from, to);
        for (int side = 0; side < m_numberOfTubeSections; ++side) {
            const Vector3 a = offset(side), b = offset(side + 1);
            if (length == 0) tube.AddQuad({vertex(from, 0), vertex(from, 0), vertex(from + a, 0), vertex(from + b, 0)});
            tube.AddQuad(
                {vertex(from + a, length), vertex(from + b, length), vertex(to + a, next), vertex(to + b, next)});
        }
        length = next;
    }
}
