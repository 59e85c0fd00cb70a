/*
 * Takes the real clock at each update and shares the clamped difference from the reading before.
 */
#include "common/time/IndependantTimeDelta.h"

REGISTER_TYPE(IndependantTimeDelta);

void IndependantTimeDelta::OnStart() {
    Shared<Step>().seconds = 0;
    m_previousTime = Clock::RealTime();
}

void IndependantTimeDelta::OnUpdate() {
    const double now = Clock::RealTime();
    // By default, a frame of 3 s counts as 0.1 s, and a negative difference as 0.
    Shared<Step>().seconds = Clamp(float(now - m_previousTime), 0.0f, m_maximumTimeStep);
    m_previousTime = now;
}
