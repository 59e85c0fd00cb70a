#pragma once
#include "common/AppModes.h"
#include "engine/graphics/renderers/Drawable.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/sound/SoundClip.h"
#include "run/rings/RingSequence.h"

class RingGenerator;

// Draws all rings, and pulls them to the runner during a magnet, a boost or a head start. Must be on the same object as
// the RingGenerator.
class RingRender : public Drawable {
public:
    void AddDraws(DrawList& list) override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    Routine CreatePools();
    void UpdateMagnetism(Vector3 target);
    void ShowCollections();
    void CarryEffects(Vector3 movement);
    void PlayPickUpEffect(const RingSequence::Ring& ring);
    void PlayPickUpAudio();

    void Event_StartGameState(AppMode mode);
    void Event_DisableGameState() { m_magnetPermitted = false; }
    void Event_ResetGameState(AppMode);
    void Event_OnVriskMeterFilled() { m_playChime = false; }
    void Event_OnVriskMeterEmpty() { m_playChime = true; }

    Ref<Mesh> m_ringMesh;
    Ref<Material> m_ringMaterial;
    float m_spinSpeed = 200; // degrees per second
    float m_spinLag = 18;    // how much further each ring is turned than the next one, in degrees
    float m_renderDistance = 200;
    int m_pickUpEffectPoolSize = 10;
    // How far pick-up effects move along with the runner: 0 is not at all, 1 is completely.
    float m_pickUpEffectCarry = 0;
    // Chimes that accompany the normal pick-up sound. They are played in turn, and their pitch rises while rings are
    // collected quickly.
    std::vector<Ref<SoundClip>> m_pickUpAudioClipAlt;
    float m_pickupSfxPitchMin = 1, m_pickupSfxPitchMax = 1.25f;
    float m_pickupSfxPitchChangeDuration = 10, m_pickupSfxPitchChangeGapSeconds = 0.5f;

    Ref<RingGenerator> m_ringGenerator;
    bool m_magnetPermitted = false, m_ringsInFlight = false;
    std::vector<Ref<ParticleEffect>> m_pickUpEffectPool;
    std::size_t m_currentPickUpEffect = 0;
    Vector3 m_lastRunnerPosition;
    // If true, a chime accompanies the pick-up sound of rings. False from the moment when the boost meter is full until
    // the meter is empty again.
    bool m_playChime = true;
    double m_lastPickupTime = 0, m_lastSfxTime = 0;
    float m_pickupSfxPitch = 1;
    std::size_t m_nextChime = 0;

    DESCRIBE(RingRender, Drawable, m_ringMesh, m_ringMaterial, m_spinSpeed, m_spinLag, m_renderDistance,
             m_pickUpEffectPoolSize, m_pickUpEffectCarry, m_pickUpAudioClipAlt, m_pickupSfxPitchMin,
             m_pickupSfxPitchMax, m_pickupSfxPitchChangeDuration, m_pickupSfxPitchChangeGapSeconds)
};
