#include "spare/engine/graphics/assets/Astc.h"
#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <optional>
#include <span>

namespace engine {

namespace {

constexpr int side = 12, blockBytes = 16, blockBits = 8 * blockBytes;

using Channels = std::array<int, 4>; // red, green, blue, alpha
using Texels = std::array<Channels, side * side>;
using Numbers = std::vector<int>;
constexpr Channels magenta{255, 0, 255, 255};

int Bits(int value, int first, int count = 1) { return value >> first & ((1 << count) - 1); }

// Reads the bits of a texture block one after another, in reverse order if `backwards` is true.
struct BitReader {
    int Read(int count) {
        int value = 0;
        for (int bit = 0; bit < count; ++bit, ++at) {
            const int place = backwards ? blockBits - 1 - at : at;
            if (at < end) value |= Bits(std::uint8_t(block[place / 8]), place % 8) << bit;
        }
        return value;
    }

    std::string_view block;
    // Bit positions in the block. Bits from position `end` on are read as 0.
    int at = 0, end = blockBits;
    bool backwards = false;
};

// The value range of numbers in an ASTC block: 0 to base * 2^bits - 1.
struct Range {
    int BitsFor(int count) const {
        return count * bits + (base == 3 ? (8 * count + 4) / 5 : base == 5 ? (7 * count + 2) / 3 : 0);
    }

    int base, bits;
};
constexpr Range ranges[] = {{1, 1}, {3, 0}, {1, 2}, {5, 0}, {3, 1}, {1, 3}, {5, 1}, {3, 2}, {1, 4}, {5, 2}, {3, 3},
                            {1, 5}, {5, 3}, {3, 4}, {1, 6}, {5, 4}, {3, 5}, {1, 7}, {5, 5}, {3, 6}, {1, 8}};
constexpr int smallestRangeOfColours = 4;

// Unpacks five digits of base 3 ("trits") from 8 bits.
Numbers FiveTrits(int packed) {
    const bool endsInTwos = Bits(packed, 2, 3) == 7;
    const int low = endsInTwos ? Bits(packed, 5, 3) << 2 | Bits(packed, 0, 2) : Bits(packed, 0, 5);
    Numbers trits{std::min(Bits(low, 0, 2), 2), Bits(low, 2, 2), Bits(low, 4)};
    if (Bits(low, 0, 2) == 3) trits = {std::min(Bits(low, 2, 2), 2), Bits(low, 4), 2};
    else if (Bits(low, 2, 2) == 3) trits = {Bits(low, 0, 2), 2, 2};

    if (endsInTwos) trits.insert(trits.end(), {2, 2});
    else if (Bits(packed, 5, 2) == 3) trits.insert(trits.end(), {Bits(packed, 7), 2});
    else trits.insert(trits.end(), {Bits(packed, 5, 2), Bits(packed, 7)});
    return trits;
}

// Unpacks three digits of base 5 ("quints") from 7 bits.
Numbers ThreeQuints(int packed) {
    const bool isEscaped = Bits(packed, 1, 2) == 3;
    if (isEscaped && Bits(packed, 5, 2) == 0) return {4, 4, Bits(packed, 0) ? 4 : Bits(packed, 3, 2)};
    const int low = isEscaped ? (packed & 0b11001) | Bits(~packed, 5, 2) << 1 : Bits(packed, 0, 5);
    const int last = isEscaped ? 4 : Bits(packed, 5, 2);
    if (Bits(low, 0, 3) == 5) return {Bits(low, 3, 2), 4, last};
    return {Bits(low, 0, 3), Bits(low, 3, 2), last};
}

// Reads numbers in ASTC's "integer sequence encoding". Each number consists of `range.bits` low bits and, if
// `range.base` is 3 or 5, one high digit of this base.
Numbers ReadNumbers(BitReader reader, Range range, int count) {
    reader.end = reader.at + range.BitsFor(count);
    const Numbers pieces = range.base == 3 ? Numbers{2, 2, 1, 2, 1} : range.base == 5 ? Numbers{3, 2, 2} : Numbers{0};
    Numbers numbers;
    while (std::ssize(numbers) < count) {
        std::size_t next = numbers.size();
        int packed = 0, filled = 0;
        for (const int piece : pieces) {
            numbers.push_back(reader.Read(range.bits));
            packed |= reader.Read(piece) << filled;
            filled += piece;
        }
        if (range.base == 1) continue;
        for (const int digit : range.base == 3 ? FiveTrits(packed) : ThreeQuints(packed))
            numbers[next++] |= digit << range.bits;
    }
    numbers.resize(count);
    return numbers;
}

// Constants of the ASTC standard for scaling a stored number to the full range: 0 to 255 for colours, 0 to 63 for
// weights.
struct Spread {
    int base, bits;
    // Binary digits of an offset for unpacking a colour or weight. A letter stands for a bit of the stored number: a
    // for bit 0, b for bit 1, and so on.
    std::string_view pattern;
    int step;
};
constexpr Spread colourSpreads[] = {{3, 1, "", 204},         {5, 1, "", 113},         {3, 2, "b000b0bb0", 93},
                                    {5, 2, "b0000bb00", 54}, {3, 3, "cb000cbcb", 44}, {5, 3, "cb0000cbc", 26},
                                    {3, 4, "dcb000dcb", 22}, {5, 4, "dcb0000dc", 13}, {3, 5, "edcb000ed", 11},
                                    {5, 5, "edcb0000e", 6},  {3, 6, "fedcb000f", 5}};
constexpr Spread weightSpreads[] = {
    {3, 1, "", 50}, {5, 1, "", 28}, {3, 2, "b000b0b", 23}, {5, 2, "b0000b0", 13}, {3, 3, "cb000cb", 11}};

int Widened(int number, Range range, int width, std::span<const Spread> spreads) {
    if (range.base == 1) {
        int repeated = 0, filled = 0;
        for (; filled < width; filled += range.bits) repeated = repeated << range.bits | number;
        return repeated >> (filled - width);
    }
    const Spread& spread = *std::ranges::find_if(
        spreads, [&](const Spread& it) { return it.base == range.base && it.bits == range.bits; });
    int offset = 0;
    for (const char letter : spread.pattern) offset = offset << 1 | (letter == '0' ? 0 : Bits(number, letter - 'a'));
    const int mirror = Bits(number, 0) ? (2 << width) - 1 : 0;
    return (mirror & 1 << (width - 1)) | (((number >> range.bits) * spread.step + offset) ^ mirror) >> 2;
}

// Converts a stored number to a mixing weight. Weight 0 gives only the first colour, weight 64 only the second.
int WeightOf(int number, Range range) {
    if (range.bits == 0) return number * 64 / (range.base - 1);
    const int weight = Widened(number, range, 6, weightSpreads);
    return weight + (weight > 32);
}

// The grid of weights with which ASTC mixes the pixels of a block from two colours. The grid can have fewer points than
// the block has pixels.
struct Grid {
    int Count() const { return width * height * planes; }

    // Size of the grid, and the number of weights at each point. A second weight is used for only one colour channel.
    int width = 0, height = 0, planes = 1;
    Range range{};
};

std::optional<Grid> ReadGrid(int mode) {
    const int a = Bits(mode, 5, 2), b = Bits(mode, 7, 2), select = Bits(mode, 2, 2);
    const bool isUsual = Bits(mode, 0, 2) != 0, hasLongSides = !isUsual && b == 2;
    if (!isUsual && (select == 0 || (b == 3 && a >= 2))) return {};
    const Grid usual[] = {{b + 4, a + 2}, {b + 8, a + 2}, {a + 2, b + 8}, b >= 2 ? Grid{b, a + 2} : Grid{a + 2, b + 6}};
    const Grid rare[] = {{12, a + 2}, {a + 2, 12}, {a + 6, Bits(mode, 9, 2) + 6}, a == 0 ? Grid{6, 10} : Grid{10, 6}};
    Grid grid = isUsual ? usual[select] : rare[b];

    const int level = ((isUsual ? Bits(mode, 0, 2) : select) << 1 | Bits(mode, 4)) - 2;
    grid.range = ranges[level + (hasLongSides ? 0 : 6 * Bits(mode, 9))];
    grid.planes = hasLongSides ? 1 : 1 + Bits(mode, 10);
    const int bits = grid.range.BitsFor(grid.Count());
    if (grid.Count() > 64 || bits < 24 || bits > 96) return {};
    return grid;
}

int WeightAt(const Grid& grid, const Numbers& weights, int plane, int x, int y) {
    constexpr int scale = (1024 + side / 2) / (side - 1);
    const int u = (scale * x * (grid.width - 1) + 32) >> 6, v = (scale * y * (grid.height - 1) + 32) >> 6;
    const auto corner = [&](int right, int up) {
        const int column = std::min(u / 16 + right, grid.width - 1), row = std::min(v / 16 + up, grid.height - 1);
        return weights[(row * grid.width + column) * grid.planes + plane];
    };
    const int du = u % 16, dv = v % 16, both = (du * dv + 8) >> 4;
    const int sum = corner(0, 0) * (16 - du - dv + both) + corner(1, 0) * (du - both) + corner(0, 1) * (dv - both) +
                    corner(1, 1) * both;
    return (sum + 8) >> 4;
}

// The two colours from which ASTC mixes all pixels in one part of a block.
struct Ends {
    Channels from, to;
};

int NumbersOfMode(int mode) { return 2 * (mode / 4 + 1); }

// ASTC stores the brighter colour first to signal "blue contraction". In this case, decodes both colours and swaps
// them.
Ends InOrder(Channels from, Channels to) {
    if (to[0] + to[1] + to[2] >= from[0] + from[1] + from[2]) return {from, to};
    const auto bluer = [](Channels c) { return Channels{(c[0] + c[2]) >> 1, (c[1] + c[2]) >> 1, c[2], c[3]}; };
    return {bluer(to), bluer(from)};
}

Ends EndsOf(int mode, std::span<const int> numbers) {
    std::array<int, 8> v{255, 255, 255, 255, 255, 255, 255, 255};
    std::ranges::copy(numbers, v.begin());
    // These modes store each colour channel as a base value and a signed offset.
    if (mode == 5 || mode == 9 || mode == 13)
        for (std::size_t at = 0; at < numbers.size(); at += 2) {
            v[at] = v[at] >> 1 | (v[at + 1] & 0x80);
            v[at + 1] = v[at] + Bits(v[at + 1], 1, 5) - 32 * Bits(v[at + 1], 6);
        }
    const auto grey = [](int light, int alpha) { return Channels{light, light, light, alpha}; };
    switch (mode) {
    case 0:
    case 4:
    case 5: return {grey(v[0], v[2]), grey(v[1], v[3])};
    case 1: {
        const int dark = v[0] >> 2 | (v[1] & 0xC0);
        return {grey(dark, 255), grey(dark + Bits(v[1], 0, 6), 255)};
    }
    case 6:
    case 10: return {{v[0] * v[3] >> 8, v[1] * v[3] >> 8, v[2] * v[3] >> 8, v[4]}, {v[0], v[1], v[2], v[5]}};
    case 8:
    case 9:
    case 12:
    case 13: return InOrder({v[0], v[2], v[4], v[6]}, {v[1], v[3], v[5], v[7]});
    default: return {magenta, magenta};
    }
}

// Reads the colour format of each part of a texture block. If format bits follow the colours, moves `coloursEnd` to the
// start of these bits.
Numbers ReadColourModes(BitReader& head, int parts, int& coloursEnd) {
    if (parts == 1) return {head.Read(4)};
    const int kind = head.Read(2);
    int rest = head.Read(4);
    if (kind == 0) return Numbers(parts, rest);
    coloursEnd -= 3 * parts - 4;
    rest |= BitReader{head.block, coloursEnd}.Read(3 * parts - 4) << 4;
    Numbers modes;
    for (int part = 0; part < parts; ++part)
        modes.push_back((kind - 1 + Bits(rest, part)) * 4 + Bits(rest, parts + 2 * part, 2));
    return modes;
}

// Reads two colours for each part of a texture block. Each pixel of the part is a mix of the two. Returns an empty list
// if the block is invalid.
std::vector<Ends> ReadEnds(BitReader reader, int coloursEnd, const Numbers& modes) {
    int count = 0;
    for (const int mode : modes) count += NumbersOfMode(mode);
    // Find the largest value range that fits into the available bits, because ASTC always uses this range.
    int level = std::size(ranges) - 1;
    while (level >= 0 && ranges[level].BitsFor(count) > coloursEnd - reader.at) --level;
    if (count > 18 || level < smallestRangeOfColours) return {};

    Numbers numbers = ReadNumbers(reader, ranges[level], count);
    for (int& number : numbers) number = Widened(number, ranges[level], 8, colourSpreads);
    std::vector<Ends> ends;
    for (int first = 0; const int mode : modes) {
        ends.push_back(EndsOf(mode, std::span(numbers).subspan(first, NumbersOfMode(mode))));
        first += NumbersOfMode(mode);
    }
    return ends;
}

// Returns the part of the block to which a pixel belongs. ASTC doesn't store this, but calculates it from the seed and
// the position of the pixel.
int PartAt(int seed, int parts, int x, int y) {
    std::uint32_t hash = seed + (parts - 1) * 1024;
    hash ^= hash >> 15;
    hash *= 0xEEDE0891;
    hash ^= hash >> 5;
    hash += hash << 16;
    hash ^= hash >> 7;
    hash ^= hash >> 3;
    hash ^= hash << 6;
    hash ^= hash >> 17;

    int shiftX = parts == 3 ? 6 : 5, shiftY = Bits(seed, 1) ? 4 : 5;
    if (Bits(seed, 0)) std::swap(shiftX, shiftY);
    std::array<int, 4> heights{};
    for (int part = 0; part < parts; ++part) {
        const int slopeX = hash >> 8 * part & 15, slopeY = hash >> (8 * part + 4) & 15;
        heights[part] =
            ((slopeX * slopeX >> shiftX) * x + (slopeY * slopeY >> shiftY) * y + (hash >> (14 - 4 * part))) & 63;
    }
    return int(std::ranges::max_element(heights) - heights.begin());
}

Texels AllOf(Channels colour) {
    Texels texels;
    texels.fill(colour);
    return texels;
}

// Decodes a block in which all pixels have the same colour (a "void-extent block"). Returns magenta if the block is
// invalid.
Channels PlainColour(std::string_view block) {
    BitReader reader{block, 9};
    if (reader.Read(3) != 0b110) return magenta;
    std::array<int, 4> reach;
    for (int& edge : reach) edge = reader.Read(13);
    if (std::ranges::count(reach, 0x1FFF) < 4 && (reach[0] >= reach[1] || reach[2] >= reach[3])) return magenta;
    Channels colour;
    for (int& channel : colour) channel = reader.Read(16) >> 8;
    return colour;
}

Texels DecodeBlock(std::string_view block) {
    BitReader head{block};
    const int mode = head.Read(11);
    if (Bits(mode, 0, 9) == 0x1FC) return AllOf(PlainColour(block));
    const std::optional grid = ReadGrid(mode);
    const int parts = head.Read(2) + 1;
    if (!grid || (parts == 4 && grid->planes == 2)) return AllOf(magenta);

    const int seed = parts > 1 ? head.Read(10) : 0;
    int coloursEnd = blockBits - grid->range.BitsFor(grid->Count());
    const Numbers modes = ReadColourModes(head, parts, coloursEnd);
    const int channelApart = grid->planes == 2 ? BitReader{block, coloursEnd -= 2}.Read(2) : -1;
    const std::vector<Ends> ends = ReadEnds(head, coloursEnd, modes);
    if (ends.empty()) return AllOf(magenta);
    Numbers weights = ReadNumbers({.block = block, .backwards = true}, grid->range, grid->Count());
    for (int& weight : weights) weight = WeightOf(weight, grid->range);

    Texels texels;
    for (int index = 0; index < side * side; ++index) {
        const int x = index % side, y = index / side;
        const Ends& part = ends[PartAt(seed, parts, x, y)];
        for (int channel = 0; channel < 4; ++channel) {
            const int weight = WeightAt(*grid, weights, channel == channelApart, x, y);
            const int from = std::clamp(part.from[channel], 0, 255), to = std::clamp(part.to[channel], 0, 255);
            texels[index][channel] = (257 * (from * (64 - weight) + to * weight) + 32) >> 14;
        }
    }
    return texels;
}

}

Result<Picture> DecodeAstc12x12(int width, int height, std::string_view bytes) {
    const auto blocksFor = [](int pixels) { return (pixels + side - 1) / side; };
    const bool sizeFits = std::min(width, height) > 0 && std::max(width, height) <= Picture::largestSide;
    if (!sizeFits || std::ssize(bytes) != blocksFor(width) * blocksFor(height) * blockBytes)
        return Failure(
            fmt::format("{} bytes are no compressed picture of {} x {} pixels", bytes.size(), width, height));

    Picture picture = Picture::Filled(width, height);
    for (int block = 0; block < std::ssize(bytes) / blockBytes; ++block) {
        const Texels texels = DecodeBlock(bytes.substr(block * blockBytes, blockBytes));
        const int left = block % blocksFor(width) * side, bottom = block / blocksFor(width) * side;
        for (int y = 0; y < std::min(side, height - bottom); ++y)
            for (int x = 0; x < std::min(side, width - left); ++x) {
                const auto [red, green, blue, alpha] = texels[y * side + x];
                picture.At(left + x, bottom + y) = {std::uint8_t(red), std::uint8_t(green), std::uint8_t(blue),
                                                    std::uint8_t(alpha)};
            }
    }
    return picture;
}

}
