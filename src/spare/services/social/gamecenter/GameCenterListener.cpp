/*
 * Turns a function name and a text from native code into a call on a listener, and parses such
 * texts into tags, flags and textures. A flag or image that can't be parsed gives an empty
 * optional, with which Raise drops the event, while a bad tag counts as 0.
 */
#include "spare/services/social/gamecenter/GameCenterListener.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/text/Numbers.h"
#include "spare/engine/graphics/assets/Astc.h"

namespace Quovell::GameCenter {

REGISTER_TYPE(GameCenterListener);

void GameCenterListener::SetHashCode(std::string_view tag) { m_hashCode = ParseNumber<int>(tag).value_or(0); }

std::optional<bool> GameCenterListener::Flag(Text text) { return ParseNumber<bool>(text); }

std::optional<Ref<Texture>> GameCenterListener::Image(int width, int height, Text bytes) {
    const auto picture = engine::DecodeAstc12x12(width, height, bytes);
    if (!picture) return {};
    return Ref(Texture::FromPicture(*picture, {.repeats = false}));
}

// Called by native code. Calls this listener's function `method`.
void GameCenterListener::Call(Text method, Text parameter) {
    const BoundMember bound = FindMember(*this, method);
    // Native code may call all functions that FindMember finds, except SetEnabled, which every component has.
    const bool isMessage = bound && !bound.member->IsField() && method != "SetEnabled";
    const Value text(parameter);
    // The negated test counts as 0 or 1, so a function with one parameter needs a non-empty text
    // and a function without parameters needs an empty one.
    if (isMessage && bound.member->parameters.size() == !parameter.empty()) bound.Call({&text, 1});
    else
        QVOutput::LogError("[GameCenterLocalPlayer] GameCenterLocalPlayerCallback - No method with {}name '{}'.",
                           parameter.empty() ? "" : "string param and ", method);
}

}
