/*
 * Runs a routine on the owner that derives a raw and a smoothed velocity from changes in position,
 * until the tracked object is gone.
 */
#include "spare/core/routines/TransformTracker.h"

namespace VessaEngineExtensions {

TransformTracker::TransformTracker(Object& toTrack, Component& owner, float smoothingFactor)
    : m_toTrack(toTrack), m_smoothingFactor(smoothingFactor) {
    owner.StartRoutine(Track());
}

Routine TransformTracker::Track() {
    for (Vector3 last = m_toTrack->Position(); m_toTrack; co_await FixedStep()) {
        m_accurateVelocity = (m_toTrack->Position() - last) / Clock::FixedStep();
        // With a factor of 3 and a steady velocity of 8, the result goes from 0 to 2, then to 3.5.
        m_smoothedVelocity = (m_accurateVelocity + m_smoothedVelocity * m_smoothingFactor) / (m_smoothingFactor + 1);
        last = m_toTrack->Position();
    }
}

}
