#pragma once
#include "engine/base/Memory.h"
#include "engine/maths/Colour.h"

namespace engine {

// Reads the tags of a text: <b>, </b>, <color=#RRGGBB>, <color=red> and </color>, in any letter case. Anything else in
// angle brackets is ordinary text.
class TextTags {
public:
    // Reads all tags at this position, and moves the position behind them.
    void Read(std::string_view text, std::size_t& position);

    bool Bold() const { return m_bold > 0; }
    std::optional<Colour> GetColour() const {
        return m_colours.empty() ? std::nullopt : std::optional(m_colours.back());
    }

private:
    bool Apply(std::string_view tag);

    int m_bold = 0;
    PooledList<Colour> m_colours;
};

}
