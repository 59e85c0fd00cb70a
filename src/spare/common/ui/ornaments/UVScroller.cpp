/*
 * Shifts the texture of one material steadily. The offset also advances while the renderer is
 * disabled, but is applied only while it is enabled.
 */
#include "spare/common/ui/ornaments/UVScroller.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/renderers/Renderer.h"

REGISTER_TYPE(UVScroller);

void UVScroller::OnLateUpdate() {
    uvOffset += uvAnimationRate * Clock::FrameTime();
    Renderer& renderer = GetObject().Get<Renderer>();
    if (renderer.Enabled()) renderer.OwnMaterial(materialIndex).SetTextureOffset(PropertyId(textureName), uvOffset);
}
