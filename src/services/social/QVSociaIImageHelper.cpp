#include "services/social/QVSociaIImageHelper.h"
#include "engine/graphics/assets/Texture.h"

std::uint64_t QVSociaIImageHelper::AddPicture(std::string_view bytes) {
    if (bytes.size() != cNumPixels * cPixelDepth) return 0;
    std::vector<Ref<Texture>>& pictures = Shared<QVSociaIImageHelper>().m_pictures;
    pictures.push_back(Texture::FromBytes(cImageWidth, cImageHeight, bytes).value());
    return pictures.size();
}

Ref<Texture> QVSociaIImageHelper::getImage(std::uint64_t handle) {
    const std::vector<Ref<Texture>>& pictures = Shared<QVSociaIImageHelper>().m_pictures;
    return handle >= 1 && handle <= pictures.size() ? pictures[handle - 1] : nullptr;
}
