#pragma once
#include "engine/graphics/assets/Texture.h"
#include "engine/maths/Rect.h"
#include <memory>

struct _RsvgHandle;

namespace content {

using namespace engine;

// An SVG text, with what the attributes of its root say about the sprite that it becomes.
class VectorPicture {
public:
    static Result<VectorPicture> Parse(const std::string& text);

    // Transparent pixels take the colour of the nearest that is seen, so that filtering draws no dark fringes.
    Picture Render(float scale = 1) const;
    glm::ivec2 PixelSize(float scale = 1) const;
    Texture::Sampling GetSampling() const { return m_sampling; }
    // The fields of its sprite, which shows this part of the texture of that name.
    Authored SpriteFields(std::string texture, const Rect& area) const;

private:
    Result<> ReadSize();
    Result<> ReadAttributes(const std::string& text);

    std::shared_ptr<_RsvgHandle> m_drawing;
    Vector2 m_size, m_pivot{0.5f, 0.5f};
    Vector4 m_border;
    float m_resolution = 1; // pixels for a unit
    Texture::Sampling m_sampling{.repeats = false, .smallerCopies = 2};
};

}
