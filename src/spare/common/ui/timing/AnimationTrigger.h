#pragma once

#include <string_view>

#include "core/Engine.h"

namespace engine {
class ClipPlayer;
}

// Lets authored calls play and stop the clips of a clip player.
class AnimationTrigger : public Component {
public:
    void Action_Play(std::string_view clipName);
    void Action_Stop();

private:
    Ref<ClipPlayer> m_animation; // authored

    DESCRIBE(AnimationTrigger, Component, m_animation, Action_Play, Action_Stop)
};
