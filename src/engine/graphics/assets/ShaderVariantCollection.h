#pragma once
#include "engine/base/Asset.h"
#include "engine/graphics/gl/Gpu.h"

namespace engine {

// What is drawn once ahead, so that its first use does not hold a frame.
class ShaderVariantCollection final : public Asset {
public:
    // Over the next frames that are drawn.
    void WarmUp() const;

private:
    std::vector<Gpu::DrawState> m_variants;

    DESCRIBE(ShaderVariantCollection, Asset, m_variants)
};

}
