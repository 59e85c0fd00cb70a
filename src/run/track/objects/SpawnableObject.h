#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundClip.h"

class Spline;
class Track;

// An object on the track, such as a spring or an obstacle. Returns to its pool when it is collected or destroyed.
class SpawnableObject : public Component {
public:
    using OnEvent = Callback<void(SpawnableObject&)>;

    // Shows the object on the track. When the object is destroyed, `onDestroy` must return it to its pool.
    virtual void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline);
    virtual void NotifyCollection();
    virtual void DestroySelf() { m_onDeathDelegates(*this); }
    void RequestDestruction() { DestroySelf(); }

    // Enables the renderers and the collider.
    void Activate() { Show(true); }
    void Deactivate() { Show(false); }

    void Magnetise();
    // If enabled, the object flies to a runner who has a magnet, a boost or a head start.
    void SetMagnetismEnabled(bool enabled) { m_allowMagnetism = enabled; }

    // Adding the same callback again has no effect.
    void AddDestroyCallback(OnEvent callback);
    void RemoveDestroyCallback(OnEvent callback) { m_onDeathDelegates.Remove(callback); }

protected:
    void OnCreate() override;
    void OnUpdate() override { UpdateMagnetism(); }
    // Finds the renderers, the collider and the particle effect. May be called more than once.
    virtual void Initialise();
    virtual void UpdateMagnetism();

    Ref<SoundClip> m_audio; // played when the object is collected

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
