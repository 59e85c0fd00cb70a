#pragma once
#include "run/bosses/behaviours/BossBehaviour.h"

// The boss has nothing left to throw: he waits before the runner for a moment, and escapes into the sky.
class BossFlyOff : public BossBehaviour {
protected:
    void OnEnable() override { StartRoutine(PerformBehaviour()); }

private:
    Routine PerformBehaviour();
    Routine PlaySFX();

    float m_escapeDistanceFromZolt = 10, m_preEscapeYDistanceFromSpline = 1.3f; // where he waits
    float m_preEscapeAnimationTriggerTime = 1, m_escapeSFXTriggerTime = 1;
    Vector3 m_escapeDestination{0, 10, 0};
    Curve m_escapeCurve; // its last value is the share of the way that he goes
    bool m_enableBossDrift = true;
    float m_cameraWobbleIntensity = 2;

    DESCRIBE(BossFlyOff, BossBehaviour, m_escapeDistanceFromZolt, m_preEscapeYDistanceFromSpline,
             m_preEscapeAnimationTriggerTime, m_escapeSFXTriggerTime, m_escapeDestination, m_escapeCurve,
             m_enableBossDrift, m_cameraWobbleIntensity)
};
