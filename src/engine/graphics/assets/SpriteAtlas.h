#pragma once
#include "engine/base/Listeners.h"
#include "engine/graphics/assets/Sprite.h"
#include <functional>

namespace engine {

// Sprites by name. Images name an atlas by its tag, and the game decides which atlas stands for a tag.
class SpriteAtlas : public Asset {
public:
    struct Entry {
        std::string name;
        Ref<Sprite> sprite;
        DESCRIBE(Entry, void, name, sprite)
    };
    // May be called frames later, and with none.
    using Answer = std::function<void(Ref<SpriteAtlas>)>;

    // None until a listener has answered. They are asked once for a tag, and again if its atlas has gone since.
    static Ref<SpriteAtlas> ForTag(std::string_view tag);
    static Listeners<const std::string&, Answer>& OnRequest();
    static Listeners<const std::string&>& OnArrived(); // with the tag

    Ref<Sprite> Find(std::string_view name) const;
    std::span<const Entry> Sprites() const { return m_sprites; }

private:
    std::vector<Entry> m_sprites;

    DESCRIBE(SpriteAtlas, Asset, m_sprites)
};

}
