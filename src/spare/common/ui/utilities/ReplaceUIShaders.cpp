/*
 * Searches the object and its children for an Image, inactive ones included, and changes the
 * shader once.
 */
#include "spare/common/ui/utilities/ReplaceUIShaders.h"
#include "engine/graphics/assets/Material.h"
#include "engine/ui/Image.h"

REGISTER_TYPE(ReplaceUIShaders);

void ReplaceUIShaders::OnStart() {
    const Ref<Image> image = GetObject().FindBelow<Image>(Include::Inactive);
    if (m_optimisedUIImageShader && image) {
        // Without a material of its own, the Image leads to the default interface material, which
        // then changes for its other users too.
        Material& material = image->GetMaterial() ? *image->GetMaterial() : Material::Default(Shader::Interface);
        material.SetShader(*m_optimisedUIImageShader);
    }
    // Happens even if no shader is set or no Image is found.
    GetObject().Destroy();
}
