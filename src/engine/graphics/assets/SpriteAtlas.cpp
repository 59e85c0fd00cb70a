/*
 * Finds sprite atlases by tag and asks the game for those it lacks. ForTag() keeps one binding for
 * each tag in a shared table. If the atlas is missing, it calls the request listeners, whose
 * answer goes through BindTag() into the table and is then announced to the arrival listeners.
 */
#include "engine/graphics/assets/SpriteAtlas.h"
#include "engine/base/Shared.h"
#include <algorithm>
#include <map>

namespace engine {
namespace {

struct AtlasTags {
    struct Binding {
        Ref<SpriteAtlas> atlas;
        bool asked = false; // the atlas has been requested but not received yet
    };

    std::map<std::string, Binding, std::less<>> bindings;
    Listeners<const std::string&, SpriteAtlas::Answer> onRequest;
    Listeners<const std::string&> onArrived;
};

void BindTag(const std::string& tag, Ref<SpriteAtlas> atlas) {
    if (!atlas) return;
    AtlasTags& tags = Shared<AtlasTags>();
    // Replaces the whole binding, so `asked` is false again. A null answer returns above and
    // leaves it true, so the tag is not requested a second time.
    tags.bindings[tag] = {atlas};
    tags.onArrived(tag);
}

}

REGISTER_TYPE(SpriteAtlas);

Ref<SpriteAtlas> SpriteAtlas::ForTag(std::string_view tag) {
    AtlasTags& tags = Shared<AtlasTags>();
    auto found = tags.bindings.find(tag);
    if (found == tags.bindings.end()) found = tags.bindings.emplace(tag, AtlasTags::Binding()).first;

    auto& [name, binding] = *found;
    // Without a listener `asked` stays false, so that a later call can still make the request.
    if (!binding.atlas && !binding.asked && !tags.onRequest.Empty()) {
        binding.asked = true;
        tags.onRequest(name, [name](Ref<SpriteAtlas> atlas) { BindTag(name, atlas); });
    }
    // Already filled if a listener has answered immediately.
    return binding.atlas;
}

Listeners<const std::string&, SpriteAtlas::Answer>& SpriteAtlas::OnRequest() { return Shared<AtlasTags>().onRequest; }

Listeners<const std::string&>& SpriteAtlas::OnArrived() { return Shared<AtlasTags>().onArrived; }

Ref<Sprite> SpriteAtlas::Find(std::string_view name) const {
    const auto found = std::ranges::find(m_sprites, name, &Entry::name);
    return found == m_sprites.end() ? nullptr : found->sprite;
}

}
