#include "engine/graphics/ShaderVariantCollection.h"
#include "engine/base/Shared.h"
#include "engine/graphics/Painter.h"

namespace engine {

REGISTER_TYPE(ShaderVariantCollection);

void ShaderVariantCollection::WarmUp() const {
    for (const Shader shader : m_plain) Shared<Painter>().WarmUp({shader, false});
    for (const Shader shader : m_textured) Shared<Painter>().WarmUp({shader, true});
}

}
