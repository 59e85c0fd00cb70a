/*
 * Reads, writes and checks integers of any width for a Shape, and loads colours and curves from
 * their authored forms. The form is chosen by whether the data is a text, a map or a list, and by
 * its number of items. Curve keys go through LoadKeys, which gets missing slopes from SmoothSlope.
 */
#include "engine/base/Shape.h"
#include "engine/base/Loader.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Curve.h"
#include <bit>
#include <cstring>

namespace engine {

static_assert(std::endian::native == std::endian::little, "integers are cut to their width by their first bytes");

std::int64_t Shape::ReadInteger(const void* field) const {
    std::uint64_t bits = 0;
    std::memcpy(&bits, field, size);
    // Moves the field's sign bit to the top, so that shifting back fills the upper bits with it:
    // the signed byte 0xFF becomes -1, not 255.
    const int unused = 64 - 8 * size;
    return isSigned ? std::int64_t(bits << unused) >> unused : std::int64_t(bits);
}

void Shape::WriteInteger(void* field, std::int64_t value) const { std::memcpy(field, &value, size); }

bool Shape::Fits(std::int64_t value) const {
    // Reads back only the first bytes: 300 in an unsigned byte gives 44 and doesn't fit. The sign
    // needs its own test, because an unsigned 64-bit field would give back -1 unchanged.
    if ((!isSigned && value < 0) || ReadInteger(&value) != value) return false;
    return !enumeration || enumeration().Has(int(value));
}

void LoadAuthored(Colour& value, const Authored& data, Loader& loader) {
    if (data.IsText()) {
        if (const std::optional<Colour> colour = ParseColour(data.text)) value = *colour;
        else loader.Mistake(data, "no colour; write \"#RRGGBB\" in quotes, or [r, g, b, a] from 0 to 1");
    } else if (data.items.size() == 3) {
        Vector3 opaque;
        loader.Load(opaque, data);
        value = {opaque.r, opaque.g, opaque.b};
    } else {
        // The load function in Colour's Shape is this very function, hence the plain way here.
        loader.LoadPlainly(value, data);
    }
}

namespace {

// Returns 0 at a peak or in a valley, so that the curve doesn't overshoot.
float SmoothSlope(const std::vector<Curve::Key>& keys, std::size_t index) {
    const Curve::Key &before = keys[index ? index - 1 : 0], &key = keys[index];
    const Curve::Key& after = keys[std::min(index + 1, keys.size() - 1)];
    const auto slope = [](const Curve::Key& a, const Curve::Key& b) { return (b.value - a.value) / (b.time - a.time); };
    if (before.time == after.time) return 0;
    // The first and last key stand in for their missing neighbour, so this is the slope of their
    // only segment. It also keeps the divisions below from having a zero time span.
    if (before.time == key.time || key.time == after.time) return slope(before, after);
    const float in = slope(before, key), out = slope(key, after);
    // The harmonic mean stays near the flatter side: slopes 1 and 3 give 1.5, not 2.
    return in * out > 0 ? 2 * in * out / (in + out) : 0;
}

Curve LoadKeys(const Authored& data, Loader& loader) {
    std::vector<std::vector<float>> rows;
    loader.Load(rows, data);
    std::vector<Curve::Key> keys;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const std::vector<float>& row = rows[i];
        // Equal times are allowed. The size is tested first, because row[0] needs a value. One bad
        // row makes the whole curve empty.
        if ((row.size() != 2 && row.size() != 4) || (i > 0 && !(row[0] >= keys.back().time))) {
            loader.Mistake(data.items[i],
                           "keys are [time, value] or [time, value, in-slope, out-slope], in the order of time");
            return {};
        }
        keys.push_back(row.size() == 2 ? Curve::Key{row[0], row[1]} : Curve::Key{row[0], row[1], row[2], row[3]});
    }
    // Needs a second pass, because a smooth slope depends on the next key too. Slopes given in the
    // row are kept.
    for (std::size_t i = 0; i < keys.size(); ++i)
        if (rows[i].size() == 2) keys[i].inSlope = keys[i].outSlope = SmoothSlope(keys, i);
    return Curve(std::move(keys));
}

}

void LoadAuthored(Curve& value, const Authored& data, Loader& loader) {
    if (!data.IsMap()) {
        value = LoadKeys(data, loader);
        return;
    }
    // A map with no entry or several gets an empty maker and ends in the mistake below, which
    // leaves the value as it was.
    const std::string_view maker = data.items.size() == 1 ? std::string_view(data.items[0].name) : "";
    if (maker == "constant") {
        float constant = 0;
        loader.Load(constant, data.items[0]);
        value = Curve::Constant(0, 1, constant);
    } else if (maker == "line" || maker == "ease") {
        Vector4 ends;
        loader.Load(ends, data.items[0]);
        value = (maker == "line" ? Curve::Line : Curve::Ease)(ends[0], ends[1], ends[2], ends[3]);
    } else {
        loader.Mistake(
            data, "no curve; write a list of keys, { constant: v }, { line: [t0, v0, t1, v1] } or { ease: [...] }");
    }
}

}
