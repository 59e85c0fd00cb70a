#pragma once
#include "engine/graphics/assets/Texture.h"
#include "engine/maths/Rect.h"

namespace content {

using namespace engine;

// Packs pictures side by side onto as few pages as possible. The edge pixels of each picture are repeated around it, so
// that filtering and mipmaps don't mix in its neighbours.
struct AtlasPages {
    struct Place {
        std::size_t page = 0;
        Rect area; // in texture coordinates
    };

    static constexpr Texture::Sampling sampling{.repeats = false, .smallerCopies = 2};
    static constexpr int frame = 1 << sampling.smallerCopies, pageSide = 2048, largestPicture = pageSide - 2 * frame;

    // Throws if a picture is too large for a page.
    static AtlasPages Pack(std::span<const Picture> pictures);

    std::vector<Picture> pages;
    std::vector<Place> places; // one for each picture
};

}
