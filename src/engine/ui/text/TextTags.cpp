/*
 * Reads tags and keeps the state they set: a depth for bold and a stack of colours. Read() finds
 * the end of a tag and Apply() carries it out. If Apply() refuses it, the position stays at the
 * bracket, and the caller treats it as text.
 */
#include "engine/ui/text/TextTags.h"
#include "engine/text/Unicode.h"

namespace engine {
namespace {

constexpr std::size_t longestTag = 24;

constexpr std::pair<std::string_view, Colour> namedColours[] = {
    {"black", Colours::black}, {"grey", Colours::grey},       {"white", Colours::white}, {"red", Colours::red},
    {"green", Colours::green}, {"blue", Colours::blue},       {"cyan", Colours::cyan},   {"yellow", Colours::yellow},
    {"orange", {1, 0.65f, 0}}, {"magenta", Colours::magenta},
};

std::optional<Colour> ColourOf(std::string_view text) {
    for (const auto& [name, colour] : namedColours)
        if (EqualIgnoringCase(text, name)) return colour;
    return ParseColour(text);
}

}

void TextTags::Read(std::string_view text, std::size_t& position) {
    while (position < text.size() && text[position] == '<') {
        // The limit keeps a lone '<' from causing a search through a long text.
        const std::size_t length = text.substr(position + 1, longestTag).find('>');
        if (length == std::string_view::npos || !Apply(text.substr(position + 1, length))) return;
        // The 2 stands for the brackets: "<b>" has length 1 and moves the position by 3.
        position += length + 2;
    }
}

bool TextTags::Apply(std::string_view tag) {
    constexpr std::string_view colourTag = "color=";
    if (EqualIgnoringCase(tag, "b")) {
        ++m_bold;
    } else if (EqualIgnoringCase(tag, "/b")) {
        // A surplus </b> has no effect on a later <b>.
        m_bold = std::max(m_bold - 1, 0);
    } else if (EqualIgnoringCase(tag, "/color")) {
        if (!m_colours.empty()) m_colours.pop_back();
    } else {
        if (!EqualIgnoringCase(tag.substr(0, colourTag.size()), colourTag)) return false;
        const std::optional<Colour> colour = ColourOf(tag.substr(colourTag.size()));
        if (!colour) return false;
        m_colours.push_back(*colour);
    }
    return true;
}

}
