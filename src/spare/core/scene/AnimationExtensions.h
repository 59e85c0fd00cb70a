#pragma once
#include "core/Engine.h"
#include "engine/animation/ClipPlayer.h"

namespace Quovell::AnimationExtensions {

// Fades a playing clip out and then stops it; `handle` becomes that routine, or none.
void Stop(Ref<ClipPlayer> player, std::string_view clip, float fadeLength, Ref<Running>& handle);
inline void Stop(ClipPlayer& player, std::string_view clip) { player.Stop(clip); }
// Stops the clip when its weight has come down to 0.
Routine WaitUntilBlendIsFinished(Ref<ClipPlayer> player, std::string clip);

}
