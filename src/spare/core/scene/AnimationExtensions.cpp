/*
 * Stops a clip at once, or fades it and leaves the final stop to a routine that watches its
 * weight.
 */
#include "spare/core/scene/AnimationExtensions.h"
#include "core/routines/QVCoroutine.h"

namespace Quovell::AnimationExtensions {

void Stop(Ref<ClipPlayer> player, std::string_view clip, float fadeLength, Ref<Running>& handle) {
    // Cleared first, so that each early return leaves the handle null.
    handle = nullptr;
    if (!player || !player->IsPlaying(clip)) return;
    if (fadeLength <= 0 || player->State(clip)->Weight() <= 0) return player->Stop(clip);

    player->Blend(clip, 0, fadeLength);
    handle = QVCoroutine::Start(WaitUntilBlendIsFinished(player, std::string(clip)));
}

Routine WaitUntilBlendIsFinished(Ref<ClipPlayer> player, std::string clip) {
    const Ref<ClipState> state = player->State(clip);
    // The state can vanish during the wait, which also ends it.
    co_await Until([&] { return !state || state->Weight() <= 0; });
    if (player) player->Stop(clip);
}

}
