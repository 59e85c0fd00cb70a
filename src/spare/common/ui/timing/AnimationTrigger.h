#pragma once

#include <string_view>

#include "core/Engine.h"

namespace engine {
class ClipPlayer;
}

// Plays and stops the clips of a ClipPlayer. Buttons and other objects call its functions, as set in the content files.
class AnimationTrigger : public Component {
public:
    void Action_Play(std::string_view clipName);
    void Action_Stop();

private:
    Ref<ClipPlayer> m_animation; // set in the content files

    DESCRIBE(AnimationTrigger, Component, m_animation, Action_Play, Action_Stop)
};
