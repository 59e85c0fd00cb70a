#pragma once
#include "engine/base/Asset.h"
#include "engine/graphics/Shader.h"

namespace engine {

// The shaders that are worth compiling ahead, so that their first use does not hold a frame.
class ShaderVariantCollection final : public Asset {
public:
    // Nothing happens while no frames are drawn.
    void WarmUp() const;

private:
    std::vector<Shader> m_plain, m_textured;

    DESCRIBE(ShaderVariantCollection, Asset, m_plain, m_textured)
};

}
