#include "run/track/entities/TrackObject.h"
#include "engine/graphics/renderers/Renderer.h"
#include "run/enemies/Enemy.h"

TrackObject::TrackObject(Kind kind, Track::Lane lane, Ref<Object> object)
    : TrackEntity(kind, lane), m_object(object), m_startedWithValidObject(object) {
    if (!object) return;
    object->FindAllBelow(m_cachedRenderers);
    m_enemy = object->Find<::Enemy>();
}

std::string TrackObject::ToString() const {
    return fmt::format("{} of {}", m_object ? m_object->Name() : "Entity", TrackEntity::ToString());
}

bool TrackObject::IsValid() const {
    if (!m_startedWithValidObject) return true;
    if (!m_object || !m_object->Active()) return false;
    const auto shows = [](const Ref<Renderer>& renderer) { return renderer && renderer->Enabled(); };
    return m_cachedRenderers.empty() || std::ranges::any_of(m_cachedRenderers, shows);
}

void TrackObject::UpdateLane() {
    if (m_enemy && m_enemy->IsLaneValid()) SetLane(m_enemy->GetLane());
}
