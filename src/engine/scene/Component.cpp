/*
 * Decides when a component's life-cycle hooks run. Create() enlists it with the World and calls
 * OnCreate, Refresh() calls OnEnable or OnDisable when the wanted state differs from m_active, and
 * Leave() calls OnDestroy. The flags change before the hook runs, so a hook that calls back in
 * finds the new state.
 */
#include "engine/scene/Component.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace engine {

REGISTER_TYPE(Component);
DOWNLOADABLE(Component, SetEnabled);

const std::string& Component::Name() const { return GetObject().Name(); }

std::string Component::ToText() const { return fmt::format("{} ({})", m_object ? Name() : "", m_type->name); }

void Component::SetEnabled(bool enabled) {
    if (std::exchange(m_enabled, enabled) != enabled) Refresh();
}

void Component::Remove() { World::Present().m_doomedComponents.push_back(this); }

void Component::RemoveNow() {
    if (!m_object || std::exchange(m_leaving, true)) return;
    // ShouldRun() is now false, so this calls OnDisable if the component was active and stops its
    // routines before OnDestroy.
    Refresh();
    Leave();
    if (m_object) m_object->Detach(*this); // m_object is null if OnDisable or OnDestroy has destroyed the object
}

Ref<Running> Component::StartRoutine(Routine routine) {
    if (ShouldRun()) return engine::StartRoutine(*this, std::move(routine));
    LogError("{}: no routine starts on an inactive object", ToText());
    return {};
}

// Ignores m_enabled, so a disabled component still gets OnCreate and keeps its routines.
bool Component::ShouldRun() const { return m_object && m_object->Active() && !m_leaving; }

void Component::Create() {
    if (m_created || !ShouldRun()) return;
    m_created = true;
    World::Present().Enlist(*this);
    Call(&Component::OnCreate);
}

void Component::Refresh() {
    if (const bool active = m_enabled && m_created && ShouldRun(); active != m_active) {
        m_active = active;
        m_steps = false;
        // While m_joining is set, switching off and on again does not queue the component twice.
        if (active && !std::exchange(m_joining, true)) World::Present().m_activated.push_back(this);
        Call(active ? &Component::OnEnable : &Component::OnDisable);
    }
    if (HasRoutines() && !ShouldRun()) StopRoutines();
}

void Component::Leave() {
    if (std::exchange(m_created, false)) Call(&Component::OnDestroy);
}

}
