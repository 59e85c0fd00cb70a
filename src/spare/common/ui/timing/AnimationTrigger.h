#pragma once

#include "core/Engine.h"
#include <string_view>

namespace engine {
class ClipPlayer;
}

// Lets buttons and other objects play and stop the clips of a ClipPlayer.
class AnimationTrigger : public Component {
public:
    void Action_Play(std::string_view clipName);
    void Action_Stop();

private:
    Ref<ClipPlayer> m_animation;

    DESCRIBE(AnimationTrigger, Component, m_animation, Action_Play, Action_Stop)
};
