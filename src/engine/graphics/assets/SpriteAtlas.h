#pragma once
#include "engine/base/Listeners.h"
#include "engine/graphics/assets/Sprite.h"
#include <functional>

namespace engine {

// A set of sprites with names. Images refer to an atlas by a tag, and the game decides which atlas belongs to the tag.
class SpriteAtlas : public Asset {
public:
    struct Entry {
        std::string name;
        Ref<Sprite> sprite;
        DESCRIBE(Entry, void, name, sprite)
    };
    // Callback that delivers a requested atlas. The listener of OnRequest() calls it, immediately or in a later frame,
    // with null if the atlas can't be loaded.
    using Answer = std::function<void(Ref<SpriteAtlas>)>;

    // The first call requests the atlas with OnRequest(). The result is null until a listener has provided the atlas.
    static Ref<SpriteAtlas> ForTag(std::string_view tag);
    static Listeners<const std::string&, Answer>& OnRequest();
    static Listeners<const std::string&>& OnArrived(); // called when an atlas has been provided; listeners get its tag

    Ref<Sprite> Find(std::string_view name) const;
    std::span<const Entry> Sprites() const { return m_sprites; }

private:
    std::vector<Entry> m_sprites;

    DESCRIBE(SpriteAtlas, Asset, m_sprites)
};

}
