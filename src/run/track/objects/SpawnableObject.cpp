/*
 * Shows and hides a track object, reports its destruction to registered callbacks and pulls it to
 * the runner while magnetism is allowed. Place resets it for a new use. A pull ends in
 * NotifyCollection, which plays the sound and calls DestroySelf.
 */
#include "run/track/objects/SpawnableObject.h"
#include "common/audio/Audio.h"
#include "run/player/Zolt.h"
#include "run/powerups/monitors/MagnetMonitor.h"

REGISTER_TYPE(SpawnableObject);

namespace {

constexpr float magnetReach = 20, pullSeconds = 0.6f;
constexpr Vector3 runnersChest{0, 0.93f, 0};

}

void SpawnableObject::OnCreate() {
    if (!m_initialised) Initialise();
}

void SpawnableObject::Initialise() {
    m_particleSystem = GetObject().FindBelow<ParticleEffect>();
    m_collider = GetObject().Find<Collider>();
    GetObject().FindAllBelow(m_renderers);
}

void SpawnableObject::Place(OnEvent onDestroy, Ref<Track>, Ref<Spline>) {
    m_isMagnetised = false;
    Activate();
    AddDestroyCallback(onDestroy);
}

void SpawnableObject::AddDestroyCallback(OnEvent callback) {
    // Removing first keeps the callback from running twice for one destruction when the object is
    // placed again.
    m_onDeathDelegates.Remove(callback);
    m_onDeathDelegates.Add(callback);
}

void SpawnableObject::Show(bool shown) {
    for (const Ref<Renderer>& renderer : m_renderers)
        if (renderer) renderer->SetEnabled(shown);
    if (m_collider) m_collider->SetEnabled(shown);
}

void SpawnableObject::NotifyCollection() {
    if (m_particleSystem) m_particleSystem->StopAndClear();
    if (m_audio) Audio::PlayClip(m_audio, false);
    DestroySelf();
}

void SpawnableObject::Magnetise() {
    m_isMagnetised = true;
    m_preMagnetisedWorldPosition = GetObject().Position();
    m_magnetismTime = 0;
}

void SpawnableObject::UpdateMagnetism() {
    // Deactivate disables the collider, so a collected object stops here on later frames.
    if (!m_allowMagnetism || !Zolt::Transform() || !m_collider || !m_collider->Enabled()) return;
    // A pull that has begun goes on after the magnet runs out.
    if (!m_isMagnetised && !MagnetMonitor::IsRunnerAttracting()) return;

    const Vector3 target = Zolt::Transform()->Position() + runnersChest;
    if (!m_isMagnetised) {
        if (SquaredLength(target - GetObject().Position()) >= magnetReach * magnetReach) return;
        Magnetise();
    }

    const float progress = m_magnetismTime / pullSeconds;
    if (progress > 1) {
        NotifyCollection();
        Deactivate();
    }
    // The start is fixed, but the target follows the runner. After 0.3 of the 0.6 seconds, the
    // object is halfway between its start and the runner's present position.
    GetObject().SetPosition(Lerp(m_preMagnetisedWorldPosition, target, Clamp01(progress)));
    m_magnetismTime += Clock::FrameTime();
}
