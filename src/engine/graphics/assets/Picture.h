#pragma once
#include "engine/base/Result.h"
#include "engine/maths/Colour.h"
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// An image in main memory, with the bottom row first. The colours are not multiplied by their alpha.
struct Picture {
    static constexpr int largestSide = 4096;

    static Picture Filled(int width, int height, Colour32 colour = {});
    // Reads a PNG or JPEG file.
    static Result<Picture> Decode(std::string_view bytes);
    std::string ToPng() const;

    bool IsOpaque() const;
    Colour32& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
    const Colour32& At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }

    int width = 0, height = 0;
    std::vector<Colour32> pixels;
};

}
