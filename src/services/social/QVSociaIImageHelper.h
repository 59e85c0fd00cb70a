#pragma once
#include "core/Engine.h"

namespace engine {
class Texture;
}

// The players' pictures. The game services put one into this table, and name it in a message by its handle.
class QVSociaIImageHelper {
public:
    static constexpr int cImageWidth = 128, cImageHeight = 128, cNumPixels = cImageWidth * cImageHeight,
                         cPixelDepth = 4;

    // Red, green, blue and alpha for each pixel. The handle is 0 if there are not exactly as many.
    static std::uint64_t AddPicture(std::string_view bytes);
    static Ref<Texture> getImage(std::uint64_t handle); // none for a number that is no handle, such as 0

private:
    std::vector<Ref<Texture>> m_pictures; // the first has the handle 1
};
