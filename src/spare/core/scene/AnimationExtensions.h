#pragma once
#include "core/Engine.h"
#include "engine/animation/ClipPlayer.h"

namespace Quovell::AnimationExtensions {

// Fades a clip out, then stops it. `handle` becomes the routine that stops the clip, or null if there is nothing to
// fade.
void Stop(Ref<ClipPlayer> player, std::string_view clip, float fadeLength, Ref<Running>& handle);
inline void Stop(ClipPlayer& player, std::string_view clip) { player.Stop(clip); }
// Waits until the clip's weight is 0, then stops the clip.
Routine WaitUntilBlendIsFinished(Ref<ClipPlayer> player, std::string clip);

}
