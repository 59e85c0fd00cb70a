#pragma once
#include "engine/maths/Vector.h"

namespace engine {

// Colour and depth to draw into, off screen. The Gpu owns them.
class RenderTarget {
public:
    // From now on it is drawn into. A new size loses the picture. One that is smooth stays so, and can only be copied.
    void Select(glm::ivec2 size, bool smooth = false);
    void CopyToSelected(glm::ivec2 size) const;
    void ShowIn(int textureUnit) const;

private:
    void Create(bool smooth);
    void Resize(bool smooth);

    unsigned m_framebuffer = 0, m_colour = 0, m_depth = 0;
    glm::ivec2 m_size;
};

}
