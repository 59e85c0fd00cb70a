#pragma once
#include "engine/animation/Animator.h"
#include "run/bosses/weapons/BossWeapon.h"
#include "run/player/MovementInfo.h"

class BossMineDeployment;

// Unfolds from the boss, hovers above its lane and drops onto it, all at the runner's pace. Then it is armed, and stays
// where it lies. Its times are the boss's: they pass as the runner runs.
class BossMine : public BossWeapon {
public:
    // Its launcher has the curves of its way while it unfolds.
    void Setup(const BossMineDeployment& launcher, Vector3 spawnPoint, Ref<Spline> lane, float preArmingPause,
               float preDroppingPause);

    bool IsArmed() const { return m_armed; }
    // For which it will still keep ahead of the runner.
    float DistanceToArming() const { return std::max(m_armingDistance - m_distanceTravelled, 0.0f); }

protected:
    void OnCreate() override;
    void OnUpdate() override {}
    void OnDisable() override;

private:
    void OnZoltMovement(const MovementInfo& movement);
    Routine PerformBehaviour(Vector3 spawnOffset, float preArmingPause, float preDroppingPause);
    void Unfold(Vector3 spawnOffset, float share);
    void PlaceAt(Vector3 offset);
    void Arm();

    // Authored
    float m_spawnRotationInDegrees = 360, m_spawnRotationDuration = 1;
    float m_armingYDistanceFromSpline = 2, m_armingZDistanceFromSpawnPoint = -2; // where it hovers
    float m_dropDuration = 1, m_finalYDistanceFromSpline = 1;
    Ref<ParticleEffect> m_armedParticleEffect;
    Ref<Animator> m_armedAnimator;
    Ref<Object> m_landingMark; // lies on the lane below it

    Ref<const BossMineDeployment> m_launcher;
    float m_distanceTravelled = 0, m_armingDistance = 0;
    bool m_armed = false;

    DESCRIBE(BossMine, BossWeapon, m_spawnRotationInDegrees, m_spawnRotationDuration, m_armingYDistanceFromSpline,
             m_armingZDistanceFromSpawnPoint, m_dropDuration, m_finalYDistanceFromSpline, m_armedParticleEffect,
             m_armedAnimator, m_landingMark)
};
