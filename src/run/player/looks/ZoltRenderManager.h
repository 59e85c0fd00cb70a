/*
 * Declares a component that holds the character's effects and offers two ways to trigger them.
 * Other code calls the public Play methods for single moments such as a stumble, while private
 * event handlers and the update cover the lasting states. The handlers for pick-ups are templates
 * over pointers to the effect fields, so one body serves several effects.
 */
#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"

// Plays effects that show the character's state: boost, head start, roll charge, power-ups and collected items. Every
// effect is optional. Sits on a child of the character's root object.
class ZoltRenderManager : public Component {
public:
    // True during a boost or an attack on a boss.
    static bool IsVrisking();
    // Handed out for others to use; this class doesn't apply the colour itself.
    Colour TrailColour() const { return m_trailColor; }

    void PlayStumbleParticles() { Restart(m_stumbleParticles); }
    void PlayRingStreakParticles() { Restart(m_RingStreakParticles); }
    void PlayKorvexCollectedParticles() { Restart(m_KorvexGetParticles); }
    void PlayGCCCollectedParticles() { Restart(m_GCCGetParticles); }
    void PlayDCPieceCollectedParticles() { Restart(m_DCPieceCollectedParticles); }

private:
    using Effect = Ref<ParticleEffect>;
    using EffectField = Effect ZoltRenderManager::*;

    void OnStart() override;
    void OnUpdate() override;
    void UpdateSpinCharge();
    static void Restart(Effect effect);

    template <EffectField effect> void Event_PickupActivated();
    // `endBurst` may be nullptr for a pick-up that ends without an effect.
    template <EffectField effect, EffectField endBurst> void Event_PickupDeactivated();
    void Event_OnRingPickupActivated(int rings);
    // A roll starts at level 1, which also lets Event_SpinballCharge change the level.
    void Event_EnterMotionRollState() { m_spinChargeLevel = 1; }
    void Event_SpinballCharge(int level);
    void Event_LeavingRollState();
    // The looping effects stop at the next update, when UpdateSpinCharge sees level 0.
    void StopSpinning() { m_spinChargeLevel = 0; }

    // OnUpdate controls these three, so starting or stopping them elsewhere lasts only until the
    // next update.
    Effect m_vriskParticles, m_headstartParticles, m_MegaHeadStartParticles;
    Effect m_magnetParticles, m_shieldParticles, m_shieldEndParticles, m_x2PickupParticles, m_x2PickupEndParticles;
    Effect m_ringPickup10Particles, m_ringPickup20Particles, m_ringPickup50Particles, m_ringPickup100Particles;
    Effect m_RingStreakParticles, m_KorvexGetParticles, m_GCCGetParticles, m_DCPieceCollectedParticles;
    Effect m_SpinBallParticlesLevel1, m_SpinBallParticlesLevel2, m_SpinBallParticlesLevel3, m_SpinBallVriskEnd;
    Effect m_stumbleParticles;
    // The second colour is applied to the renderers once, in OnStart. Changing it later has no
    // effect on them.
    Colour m_trailColor = Colours::white, m_vriskColour = Colours::white;
    // Entries may be null; OnStart skips them.
    std::vector<Ref<Renderer>> m_vriskRenderers;

    int m_spinChargeLevel = 0; // rises with each swipe that extends the roll; 0 without a roll

    DESCRIBE(ZoltRenderManager, Component, m_vriskParticles, m_headstartParticles, m_MegaHeadStartParticles,
             m_magnetParticles, m_shieldParticles, m_shieldEndParticles, m_x2PickupParticles, m_x2PickupEndParticles,
             m_ringPickup10Particles, m_ringPickup20Particles, m_ringPickup50Particles, m_ringPickup100Particles,
             m_RingStreakParticles, m_KorvexGetParticles, m_GCCGetParticles, m_DCPieceCollectedParticles,
             m_SpinBallParticlesLevel1, m_SpinBallParticlesLevel2, m_SpinBallParticlesLevel3, m_SpinBallVriskEnd,
             m_stumbleParticles, m_trailColor, m_vriskColour, m_vriskRenderers)
};
