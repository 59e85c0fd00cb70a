/*
 * Calls the list of functions that an animation event picks by its index, and logs an error for an
 * index outside m_events.
 */
#include "common/ui/timing/AnimationEventForwarder.h"
#include "core/logging/QVOutput.h"

REGISTER_TYPE(AnimationEventForwarder);
DOWNLOADABLE(AnimationEventForwarder, Action_ForwardEvent);

void AnimationEventForwarder::Action_ForwardEvent(int eventIndex) {
    // std::ssize is signed, so the comparison with the int index involves no conversion to
    // unsigned.
    if (eventIndex >= 0 && eventIndex < std::ssize(m_events)) return m_events[eventIndex]();
    QVOutput::LogError("AnimationEventForwader::ForwardEvent() Attempting to forward event index ({0}) which is out of "
                       "bounds of the events array (length: {1}).",
                       eventIndex, m_events.size());
}
