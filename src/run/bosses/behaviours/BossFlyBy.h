#pragma once
#include "run/bosses/behaviours/BossBehaviour.h"

// The boss's entrance: he sweeps past the runner on a straight line, and shows himself on the way.
class BossFlyBy : public BossBehaviour {
protected:
    void OnEnable() override { StartRoutine(PerformBehaviour()); }

private:
    Routine PerformBehaviour();

    Vector3 m_flybyStartInZoltLocalSpace, m_flybyEndInZoltLocalSpace; // from the left lane, beside the runner
    Curve m_flybyProgressCurve;                                       // over seconds
    float m_flybyAnimTriggerTime = 2, m_flybySFXTriggerTime = 4;
    bool m_enableBossDrift = true;

    DESCRIBE(BossFlyBy, BossBehaviour, m_flybyStartInZoltLocalSpace, m_flybyEndInZoltLocalSpace, m_flybyProgressCurve,
             m_flybyAnimTriggerTime, m_flybySFXTriggerTime, m_enableBossDrift)
};
