/*
 * Decodes single 12 by 12 ASTC blocks and a picture made of several, and compares chosen pixels
 * with known colours. A block that cannot be decoded shows as magenta, while a wrong length gives
 * no picture at all.
 */
#include "spare/engine/graphics/assets/Astc.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

std::string FromHex(std::string_view hex) {
    std::string bytes;
    // Two digits make one byte, so the text needs an even length.
    for (std::size_t at = 0; at < hex.size(); at += 2) bytes += char(std::stoi(std::string(hex.substr(at, 2)), {}, 16));
    return bytes;
}

void ExpectColour(Colour32 pixel, std::uint32_t rgba) {
    // Takes red from the top byte and alpha from the lowest: 0x46f90cc1 gives 0x46 for red at
    // shift 24.
    for (int shift = 32; const int channel : {pixel.r, pixel.g, pixel.b, pixel.a})
        EXPECT_NEAR(channel, rgba >> (shift -= 8) & 255, 1);
}

// The expected colours come from another decoder, which rounds differently. So ExpectColour accepts a difference of 1.
TEST(Astc, UnpacksEachKindOfBlock) {
    const struct {
        const char *kind, *block;
        std::uint32_t first, middle, last;
    } cases[] = {
        {"one colour", "fcfdffffffffffff4f4658fad60be5c1", 0x46f90cc1, 0x46f90cc1, 0x46f90cc1},
        {"one part", "7f814b01b4dc7140cbe5ce6bbe4c3024", 0x46b074a2, 0x798154c6, 0x00eea072},
        {"two planes", "3f0782ae4bb44299e4f0efa583197754", 0x709570ff, 0xb172b1ff, 0x4f834fff},
        {"two parts", "8689a4f6d7bb08b5d7126a1543fd0e14", 0x08080aff, 0x1f2127ff, 0xaa7d57ff},
        {"three grey parts", "5e7031338e9e0ad50487b63bd4622923", 0x999999ff, 0x66666699, 0x808080cc},
        {"a part of high range", "8e8dd4742b86cdb8bb8f18fb89c2c735", 0x6c606bff, 0x4bb0c4ff, 0xff00ffff},
        {"a reserved mode", "00000000000000000000000000000000", 0xff00ffff, 0xff00ffff, 0xff00ffff},
    };
    for (const auto& [kind, block, first, middle, last] : cases) {
        SCOPED_TRACE(kind);
        const Picture picture = DecodeAstc12x12(12, 12, FromHex(block)).value();
        ExpectColour(picture.At(0, 0), first);
        ExpectColour(picture.At(5, 5), middle);
        ExpectColour(picture.At(11, 11), last);
    }
}

TEST(Astc, CutsTheBlocksAtTheEdgesAndRefusesAWrongLength) {
    const std::string red = FromHex("fcfdffffffffffffffff00000000ffff"), broken(16, '\0');
    // 13 by 14 pixels need two blocks each way, stored row by row. Pixel (12, 11) lies in the
    // second block, which is red, and (11, 12) in the third, which is broken.
    const Picture picture = DecodeAstc12x12(13, 14, broken + red + broken + broken).value();
    ExpectColour(picture.At(12, 11), 0xff0000ff);
    ExpectColour(picture.At(11, 12), 0xff00ffff);
    // 13 by 12 needs two blocks but gets one, and the last size has more pixels than 32 bits can
    // count.
    EXPECT_FALSE(DecodeAstc12x12(13, 12, red) || DecodeAstc12x12(0, 0, "") || DecodeAstc12x12(1 << 30, 1 << 30, red));
}

}
