#pragma once
#include "run/bosses/behaviours/BossBehaviour.h"

// The boss's entrance: the boss flies past the runner in a straight line.
class BossFlyBy : public BossBehaviour {
protected:
    void OnEnable() override { StartRoutine(PerformBehaviour()); }

private:
    Routine PerformBehaviour();

    // Start and end of the boss's flight, relative to a point on the left lane. The point moves along with the runner.
    Vector3 m_flybyStartInZoltLocalSpace, m_flybyEndInZoltLocalSpace;
    Curve m_flybyProgressCurve; // progress (0 to 1); input: seconds
    float m_flybyAnimTriggerTime = 2, m_flybySFXTriggerTime = 4;
    bool m_enableBossDrift = true;

    DESCRIBE(BossFlyBy, BossBehaviour, m_flybyStartInZoltLocalSpace, m_flybyEndInZoltLocalSpace, m_flybyProgressCurve,
             m_flybyAnimTriggerTime, m_flybySFXTriggerTime, m_enableBossDrift)
};
