#pragma once

#include "core/Engine.h"
#include <vector>

// Lets an animation clip call functions of other objects. The number in the clip's event selects a list of functions in
// m_events.
class AnimationEventForwarder : public Component {
public:
    void Action_ForwardEvent(int eventIndex);

private:
    std::vector<CallbackList<>> m_events;

    DESCRIBE(AnimationEventForwarder, Component, m_events, Action_ForwardEvent)
};
