#pragma once
#include "engine/graphics/assets/Texture.h"
#include "engine/maths/Rect.h"
#include <memory>

struct _RsvgHandle;

namespace content {

using namespace engine;

// An SVG drawing. The attributes of its root element set the size, border and sampling of the sprite that it becomes.
class VectorPicture {
public:
    static Result<VectorPicture> Parse(const std::string& text);

    // Draws the picture. Transparent pixels get the colour of the nearest visible pixel, so that filtering shows no
    // dark fringes.
    Picture Render(float scale = 1) const;
    glm::ivec2 PixelSize(float scale = 1) const;
    Texture::Sampling GetSampling() const { return m_sampling; }
    // Returns the fields of a Sprite that shows `area` of the named texture.
    Authored SpriteFields(std::string texture, const Rect& area) const;

private:
    Result<> ReadSize();
    Result<> ReadAttributes(const std::string& text);

    std::shared_ptr<_RsvgHandle> m_drawing;
    Vector2 m_size, m_pivot{0.5f, 0.5f};
    Vector4 m_border;
    float m_resolution = 1; // pixels per unit
    Texture::Sampling m_sampling{.repeats = false, .smallerCopies = 2};
};

}
