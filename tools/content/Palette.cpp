/*
 * Keeps the named colours and puts them into texts in place of "$name". Values and pictures both
 * go through Replace() and differ only in which unknown names they report. Load() uses InValue()
 * too, so a colour can only build on colours that come before it.
 */
#include "content/Palette.h"
#include "engine/text/Numbers.h"
#include "engine/text/Unicode.h"
#include <algorithm>
#include <cmath>

namespace content {
namespace {

bool IsNameLetter(unsigned char letter) {
    // Bytes from 128 on belong to letters outside ASCII and end the name.
    return letter < 128 && (IsLetterOrDigit(letter) || letter == '_' || letter == '-');
}

// Returns the name at the start of the text, or an empty text.
std::string_view LeadingName(std::string_view text) {
    const std::string_view name(text.begin(), std::ranges::find_if_not(text, IsNameLetter));
    return !name.empty() && IsLetter(name.front()) ? name : "";
}

// Removes "/0.5" from the front of the text and returns it as two hexadecimal digits: "80".
std::string TakeAlpha(std::string_view& text) {
    // For "/0.5", 0.5 * 255 = 127.5 is rounded to 128, which is 80 in hexadecimal. Numbers above 1
    // count as 1. Without a readable number the text stays as it is, and the slash remains in the
    // result.
    if (!text.starts_with('/')) return {};
    const std::string_view digits = text.substr(1, text.find_first_not_of("0123456789.", 1) - 1);
    const std::optional<float> alpha = ParseNumber<float>(digits);
    if (!alpha) return {};
    text.remove_prefix(1 + digits.size());
    return ToHexText(std::lround(std::min(*alpha, 1.0f) * 255), 2);
}

}

// If a name occurs twice, the later colour replaces the earlier one.
void Palette::Load(const Authored& colours, Loader& loader) {
    for (const Authored& colour : colours.items) {
        // The value can be the name of an earlier colour.
        const std::string value = InValue(colour.text, colour.where, loader);
        // The value is checked after names are replaced. A colour based on "$sand/0.5" is thus
        // refused, because it has 9 characters instead of 7.
        if (colour.name.empty() || LeadingName(colour.name) != colour.name)
            loader.Mistake(colour, "a colour's name is a letter followed by letters, digits, _ and -");
        else if (value.size() != 7 || value[0] != '#' || !ParseHex(value.substr(1)))
            loader.Mistake(colour, "write \"#RRGGBB\", with the quotes");
        else m_colours[colour.name] = value;
    }
}

template <class Unknown> std::string Palette::Replace(std::string_view text, const Unknown& unknown) const {
    std::string replaced;
    std::string_view rest = text;
    for (std::size_t sign; (sign = rest.find('$')) != rest.npos;) {
        replaced += rest.substr(0, sign);
        rest.remove_prefix(sign + 1);
        // Takes the longest possible name: "$sand-dark" never means "$sand" followed by "-dark".
        const std::string_view name = LeadingName(rest);
        if (const auto colour = m_colours.find(name); colour != m_colours.end()) {
            rest.remove_prefix(name.size());
            replaced += colour->second + TakeAlpha(rest);
            continue;
        }
        // The offset is that of the "$". In "a $b", 4 characters less the 1 that is left and the
        // sign itself give 2.
        if (!name.empty()) unknown(name, text.size() - rest.size() - 1);
        replaced += '$';
    }
    return replaced += rest;
}

std::string Palette::InValue(std::string_view value, const std::string& where, Loader& loader) const {
    return Replace(value, [&](std::string_view name, std::size_t offset) {
        if (offset == 0) TellUnknown(name, where, loader);
    });
}

std::string Palette::InPicture(std::string_view svg, std::string_view path, Loader& loader) const {
    return Replace(svg, [&](std::string_view name, std::size_t offset) {
        // The line number is one more than the number of line breaks before the name.
        TellUnknown(name, fmt::format("{}:{}", path, 1 + std::ranges::count(svg.substr(0, offset), '\n')), loader);
    });
}

void Palette::TellUnknown(std::string_view name, std::string where, Loader& loader) const {
    std::vector<std::string_view> known;
    for (const auto& colour : m_colours) known.push_back(colour.first);
    loader.Unknown(At(std::move(where)), "colour in palette.yaml named", name, known);
}

}
