#pragma once
#include "engine/animation/Animator.h"
#include "run/bosses/weapons/BossWeapon.h"
#include "run/player/MovementInfo.h"

class BossMineDeployment;

// A mine of a boss. Hovers above a lane ahead of the runner, then drops onto the lane and stays there.
class BossMine : public BossWeapon {
public:
    // Starts the mine's movement from `spawnPoint` to `lane`. The pauses are in seconds, but get shorter if the runner
    // is faster than at the start of the run.
    void Setup(const BossMineDeployment& launcher, Vector3 spawnPoint, Ref<Spline> lane, float preArmingPause,
               float preDroppingPause);

    bool IsArmed() const { return m_armed; }
    // Distance that the runner still has to cover before the mine is armed.
    float DistanceToArming() const { return std::max(m_armingDistance - m_distanceTravelled, 0.0f); }

protected:
    void OnCreate() override;
    void OnUpdate() override {}
    void OnDisable() override;

private:
    void OnZoltMovement(const MovementInfo& movement);
    void SetVisible(bool visible);
    Routine PerformBehaviour(Vector3 spawnOffset, float preArmingPause, float preDroppingPause);
    void Unfold(Vector3 spawnOffset, float share);
    void PlaceAt(Vector3 offset);
    void Arm();

    // Durations are in seconds, but get shorter if the runner is faster than at the start of the run.
    float m_spawnRotationInDegrees = 360, m_spawnRotationDuration = 1;
    // Where the mine hovers before it drops
    float m_armingYDistanceFromSpline = 2, m_armingZDistanceFromSpawnPoint = -2;
    float m_dropDuration = 1, m_finalYDistanceFromSpline = 1;
    Ref<ParticleEffect> m_armedParticleEffect;
    Ref<Animator> m_armedAnimator;
    Ref<Object> m_landingMark; // shown on the lane below the mine

    Ref<const BossMineDeployment> m_launcher;
    float m_distanceTravelled = 0, m_armingDistance = 0;
    bool m_armed = false;

    DESCRIBE(BossMine, BossWeapon, m_spawnRotationInDegrees, m_spawnRotationDuration, m_armingYDistanceFromSpline,
             m_armingZDistanceFromSpawnPoint, m_dropDuration, m_finalYDistanceFromSpline, m_armedParticleEffect,
             m_armedAnimator, m_landingMark)
};
