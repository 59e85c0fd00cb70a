#pragma once

#include <vector>

#include "core/Engine.h"

// Lets a clip's events reach other objects than its own: each number stands for a list of authored calls.
class AnimationEventForwarder : public Component {
public:
    void Action_ForwardEvent(int eventIndex);

private:
    std::vector<CallbackList<>> m_events; // authored

    DESCRIBE(AnimationEventForwarder, Component, m_events, Action_ForwardEvent)
};
