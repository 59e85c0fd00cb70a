#pragma once
#include "common/AppModes.h"
#include "engine/graphics/renderers/Drawable.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/sound/SoundClip.h"
#include "run/rings/RingSequence.h"

class RingGenerator;

// All that is seen and heard of rings: it draws them spinning, in one batch, pulls them to a runner who attracts them,
// and turns each taken ring into a sparkle and a chime. On the ring object.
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
    float m_spinSpeed = 200; // degrees a second
    float m_spinLag = 18;    // degrees by which a ring follows the one before it
    float m_renderDistance = 200;
    int m_pickUpEffectPoolSize = 10;
    float m_pickUpEffectCarry = 0; // the share of the runner's movement that a sparkle takes part in
    // The chime rises while rings come in quick succession, from tone to tone of a scale.
    std::vector<Ref<SoundClip>> m_pickUpAudioClipAlt; // alike, and played in turn
    float m_pickupSfxPitchMin = 1, m_pickupSfxPitchMax = 1.25f;
    float m_pickupSfxPitchChangeDuration = 10, m_pickupSfxPitchChangeGapSeconds = 0.5f;

    Ref<RingGenerator> m_ringGenerator;
    bool m_magnetPermitted = false, m_ringsInFlight = false;
    std::vector<Ref<ParticleEffect>> m_pickUpEffectPool;
    std::size_t m_currentPickUpEffect = 0;
    Vector3 m_lastRunnerPosition;
    bool m_playChime = true; // while rings fill the boost meter
    double m_lastPickupTime = 0, m_lastSfxTime = 0;
    float m_pickupSfxPitch = 1;
    std::size_t m_nextChime = 0;

    DESCRIBE(RingRender, Drawable, m_ringMesh, m_ringMaterial, m_spinSpeed, m_spinLag, m_renderDistance,
             m_pickUpEffectPoolSize, m_pickUpEffectCarry, m_pickUpAudioClipAlt, m_pickupSfxPitchMin,
             m_pickupSfxPitchMax, m_pickupSfxPitchChangeDuration, m_pickupSfxPitchChangeGapSeconds)
};
