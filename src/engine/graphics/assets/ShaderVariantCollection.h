#pragma once
#include "engine/base/Asset.h"
#include "engine/graphics/gl/Gpu.h"

namespace engine {

// A list of shader states to draw once in advance. Otherwise the driver would compile each at its first use and delay
// that frame.
class ShaderVariantCollection final : public Asset {
public:
    // Makes the graphics driver compile the shaders of this list before the game needs them: one shader in each of the
    // next frames.
    void WarmUp() const;

private:
    std::vector<Gpu::DrawState> m_variants;

    DESCRIBE(ShaderVariantCollection, Asset, m_variants)
};

}
