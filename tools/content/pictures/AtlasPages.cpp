/*
 * Packs pictures in rounds: each round arranges the boxes still waiting, pastes those that fit
 * onto a new page and leaves the rest for the next. Boxes are measured in cells, not pixels, so
 * pictures start at multiples of the cell size. The id of a box ties it to its picture while boxes
 * are reordered and removed.
 */
#include "content/pictures/AtlasPages.h"
#include <algorithm>
#include <stb/stb_rect_pack.h>
#include <stdexcept>

namespace content {
namespace {

// Pictures are packed in cells of this many pixels. A cell becomes one pixel of the smallest mipmap.
constexpr int cell = AtlasPages::frame;

// Rounds up and adds a cell of frame on each side: 101 pixels need 26 cells of 4, so the box gets
// 28.
int CellsFor(int pixels) { return (pixels + cell - 1) / cell + 2; }

// Packs the boxes into the smallest square that holds them all. If even the largest square is too small, packs as many
// as fit.
void Arrange(std::vector<stbrp_rect>& boxes) {
    for (int side = 128 / cell; side <= AtlasPages::pageSide / cell; side *= 2) {
        stbrp_context packer;
        std::vector<stbrp_node> nodes(side);
        stbrp_init_target(&packer, side, side, nodes.data(), side);
        // If no side is enough, was_packed still holds the result of the last and largest try,
        // which Pack reads.
        if (stbrp_pack_rects(&packer, boxes.data(), int(boxes.size()))) return;
    }
}

Picture PageAround(std::span<const stbrp_rect> boxes) {
    glm::ivec2 cells;
    for (const stbrp_rect& box : boxes) cells = glm::max(cells, {box.x + box.w, box.y + box.h});
    return Picture::Filled(cells.x * cell, cells.y * cell);
}

Rect Paste(const Picture& picture, const stbrp_rect& box, Picture& page) {
    const int left = (box.x + 1) * cell, bottom = (box.y + 1) * cell;
    // Covers the frame too, where clamping repeats the edge. In a box at 0, a picture 5 pixels
    // wide fills x from 4 to 8; its first column also fills 0 to 3 and its last 9 to 15.
    for (int y = box.y * cell; y < (box.y + box.h) * cell; ++y)
        for (int x = box.x * cell; x < (box.x + box.w) * cell; ++x)
            page.At(x, y) = picture.At(Clamp(x - left, 0, picture.width - 1), Clamp(y - bottom, 0, picture.height - 1));
    const float width = page.width, height = page.height;
    return {left / width, bottom / height, picture.width / width, picture.height / height};
}

}

AtlasPages AtlasPages::Pack(std::span<const Picture> pictures) {
    std::vector<stbrp_rect> waiting;
    for (int index = 0; const Picture& picture : pictures) {
        // At the limit of 2040 pixels a box takes 510 + 2 = 512 cells, the full side of a page. So
        // any accepted picture fits an empty page, and each round below places at least one.
        if (std::max(picture.width, picture.height) > largestPicture)
            throw std::length_error("a picture is too large for the page of an atlas");
        stbrp_rect& box = waiting.emplace_back();
        box.id = index++;
        box.w = CellsFor(picture.width);
        box.h = CellsFor(picture.height);
    }

    AtlasPages atlas;
    atlas.places.resize(pictures.size());
    while (!waiting.empty()) {
        Arrange(waiting);
        const std::span placed(waiting.begin(),
                               std::ranges::stable_partition(waiting, &stbrp_rect::was_packed).begin());
        Picture& page = atlas.pages.emplace_back(PageAround(placed));
        for (const stbrp_rect& box : placed)
            atlas.places[box.id] = {atlas.pages.size() - 1, Paste(pictures[box.id], box, page)};
        // The span looks into the vector that is shortened here, so it must not be used
        // afterwards.
        waiting.erase(waiting.begin(), waiting.begin() + placed.size());
    }
    return atlas;
}

}
