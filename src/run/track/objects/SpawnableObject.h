#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundClip.h"

class Spline;
class Track;

// A pooled thing on the track. Its generator places it; it is collected or destroyed and goes back to the pool.
// Kinds that allow it are pulled into the runner while the magnet, the boost or a head start is active.
class SpawnableObject : public Component {
public:
    using OnEvent = Callback<void(SpawnableObject&)>;

    // Puts it into play. The callback takes it back when it is destroyed.
    virtual void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline);
    virtual void NotifyCollection();
    virtual void DestroySelf() { m_onDeathDelegates(*this); }
    void RequestDestruction() { DestroySelf(); }

    // Its renderers and its collider.
    void Activate() { Show(true); }
    void Deactivate() { Show(false); }

    void Magnetise();
    void SetMagnetismEnabled(bool enabled) { m_allowMagnetism = enabled; }

    // Each is kept once, however often it is added.
    void AddDestroyCallback(OnEvent callback);
    void RemoveDestroyCallback(OnEvent callback) { m_onDeathDelegates.Remove(callback); }

protected:
    void OnCreate() override;
    void OnUpdate() override { UpdateMagnetism(); }
    // Finds its parts. It may run again.
    virtual void Initialise();
    virtual void UpdateMagnetism();

    Ref<SoundClip> m_audio; // authored: played when it is collected

    bool m_initialised = false;
    Ref<ParticleEffect> m_particleSystem;
    Ref<Collider> m_collider;
    PooledList<Ref<Renderer>> m_renderers;

    bool m_allowMagnetism = false, m_isMagnetised = false;

private:
    void Show(bool shown);

    Vector3 m_preMagnetisedWorldPosition;
    float m_magnetismTime = 0;
    Listeners<SpawnableObject&> m_onDeathDelegates;

    DESCRIBE(SpawnableObject, Component, m_audio)
};
