#pragma once
#include "run/bosses/behaviours/BossBehaviour.h"

// Moves the boss off the track after the attacks with missiles and mines. The boss waits in front of the runner for a
// moment, and then flies into the sky.
class BossFlyOff : public BossBehaviour {
protected:
    void OnEnable() override { StartRoutine(PerformBehaviour()); }

private:
    Routine PerformBehaviour();
    Routine PlaySFX();

    // Where the boss waits before it flies away
    float m_escapeDistanceFromZolt = 10, m_preEscapeYDistanceFromSpline = 1.3f;
    float m_preEscapeAnimationTriggerTime = 1, m_escapeSFXTriggerTime = 1;
    Vector3 m_escapeDestination{0, 10, 0};
    // Only the last value of the curve is used: at 0.5, the boss flies halfway to m_escapeDestination.
    Curve m_escapeCurve;
    bool m_enableBossDrift = true;
    float m_cameraWobbleIntensity = 2;

    DESCRIBE(BossFlyOff, BossBehaviour, m_escapeDistanceFromZolt, m_preEscapeYDistanceFromSpline,
             m_preEscapeAnimationTriggerTime, m_escapeSFXTriggerTime, m_escapeDestination, m_escapeCurve,
             m_enableBossDrift, m_cameraWobbleIntensity)
};
