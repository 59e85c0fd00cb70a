/*
 * Makes sprites in code: one that spans a given texture and belongs to the caller, and a white one
 * that is made at the first request and then shared.
 */
#include "engine/graphics/assets/Sprite.h"
#include "engine/base/Shared.h"

namespace engine {
namespace {

struct BuiltInSprites {
    Ref<Sprite> plain;
};

}

REGISTER_TYPE(Sprite);
DOWNLOADABLE(Sprite);

Sprite& Sprite::Covering(Texture& texture) {
    Sprite& sprite = Make<Sprite>(texture.Name());
    sprite.m_texture = texture;
    // One canvas unit for each pixel: a texture of 200 x 100 pixels gives 200 x 100 units.
    sprite.m_size = texture.Size();
    sprite.m_pivot = {};
    return sprite;
}

Sprite& Sprite::Plain() {
    Ref<Sprite>& plain = Shared<BuiltInSprites>().plain;
    if (!plain) {
        plain = Make<Sprite>("plain");
        plain->m_texture = Texture::White();
    }
    return *plain;
}

}
