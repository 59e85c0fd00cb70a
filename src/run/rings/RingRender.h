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
    void UpdateBillboardFrame();
    void PlayPickUpEffect(const RingSequence::Ring& ring);
    void PlayPickUpAudio();

    void Event_StartGameState(AppMode mode);
    void Event_DisableGameState() { m_magnetPermitted = false; }
    void Event_ResetGameState(AppMode);
    void Event_OnVriskMeterFilled() { m_playChime = false; }
    void Event_OnVriskMeterEmpty() { m_playChime = true; }

    Ref<Mesh> m_panelRingMesh;            // a quad that shows one frame of the material's texture at a time
    Ref<Material> m_animatedRingMaterial; // its texture has 16 frames in 4 rows, the first at the bottom left
    float m_ringBillBoardSize = 2;
    int m_billboardFps = 10;
    float m_maxSqRenderDistance = 40000; // squared distance from the runner
    int m_pickUpEffectPoolSize = 10;
    Ref<SoundClip> m_pickUpAudioClipAlt; // a chime whose pitch rises while rings are collected quickly
    float m_pickupSfxPitchMin = 1, m_pickupSfxPitchMax = 1.25f;
    float m_pickupSfxPitchChangeDuration = 10, m_pickupSfxPitchChangeGapSeconds = 0.5f;

    Ref<RingGenerator> m_ringGenerator;
    int m_billboardFrame = -1; // the frame that m_panelRingMesh shows
    bool m_magnetPermitted = false, m_ringsInFlight = false;
    std::vector<Ref<ParticleEffect>> m_pickUpEffectPool;
    std::size_t m_currentPickUpEffect = 0;
    // If true, a chime accompanies the pick-up sound of rings. False from the moment when the boost meter is full until
    // the meter is empty again.
    bool m_playChime = true;
    double m_lastPickupTime = 0;
    float m_pickupSfxPitch = 1;

    DESCRIBE(RingRender, Drawable, m_panelRingMesh, m_animatedRingMaterial, m_ringBillBoardSize, m_billboardFps,
             m_maxSqRenderDistance, m_pickUpEffectPoolSize, m_pickUpAudioClipAlt, m_pickupSfxPitchMin,
             m_pickupSfxPitchMax, m_pickupSfxPitchChangeDuration, m_pickupSfxPitchChangeGapSeconds)
};
