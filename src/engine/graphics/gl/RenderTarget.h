#pragma once
#include "engine/maths/Vector.h"

namespace engine {

// An off-screen framebuffer with colour and depth. Owned by the Gpu.
class RenderTarget {
public:
    // Makes this the framebuffer to draw into. A new size erases its picture. `smooth` (multisampling) must be the same
    // in every call.
    void Select(glm::ivec2 size, bool smooth = false);
    void CopyToSelected(glm::ivec2 size) const;
    // Binds the picture to a texture unit. Not possible for a smooth (multisampled) target.
    void ShowIn(int textureUnit) const;

private:
    void Create(bool smooth);
    void Resize(bool smooth);

    unsigned m_framebuffer = 0, m_colour = 0, m_depth = 0;
    glm::ivec2 m_size;
};

}
