/*
 * Warming up is delegated: the stored states go to the shared Painter, which owns the Gpu.
 */
#include "engine/graphics/assets/ShaderVariantCollection.h"
#include "engine/base/Shared.h"
#include "engine/graphics/renderers/Painter.h"

namespace engine {

REGISTER_TYPE(ShaderVariantCollection);

void ShaderVariantCollection::WarmUp() const { Shared<Painter>().WarmUp(m_variants); }

}
