#pragma once
#include "engine/graphics/assets/Texture.h"
#include "engine/maths/Rect.h"

namespace content {

using namespace engine;

// Pictures side by side on as few and as small pages as will do. Each is framed by copies of its own edge, so that
// neither filtering nor the smaller copies of a page mix in a neighbour.
struct AtlasPages {
    struct Place {
        std::size_t page = 0;
        Rect area; // in texture coordinates
    };

    static constexpr Texture::Sampling sampling{.repeats = false, .smallerCopies = 2};
    static constexpr int frame = 1 << sampling.smallerCopies, pageSide = 2048, largestPicture = pageSide - 2 * frame;

    // Throws for a picture that is larger than a page.
    static AtlasPages Pack(std::span<const Picture> pictures);

    std::vector<Picture> pages;
    std::vector<Place> places; // one for each picture
};

}
