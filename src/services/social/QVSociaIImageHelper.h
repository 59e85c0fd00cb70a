#pragma once
#include "core/Engine.h"

namespace engine {
class Texture;
}

// Stores the profile pictures of players. Each picture has a number (handle), which leaderboard messages contain in
// place of the picture.
class QVSociaIImageHelper {
public:
    static constexpr int cImageWidth = 128, cImageHeight = 128, cNumPixels = cImageWidth * cImageHeight,
                         cPixelDepth = 4;

    // `bytes` must contain 128 x 128 pixels, each with red, green, blue and alpha. Returns the picture's handle, or 0
    // if `bytes` has another size.
    static std::uint64_t AddPicture(std::string_view bytes);
    static Ref<Texture> getImage(std::uint64_t handle); // null for an invalid handle, such as 0

private:
    std::vector<Ref<Texture>> m_pictures; // the first has the handle 1
};
