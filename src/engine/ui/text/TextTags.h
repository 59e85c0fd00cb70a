#pragma once
#include "engine/base/Memory.h"
#include "engine/maths/Colour.h"

namespace engine {

// Follows the tags of a text while it is read: <b>, </b>, <color=#RRGGBB> or with a colour's name, </color>, in any
// letter case. Whatever else stands in angle brackets is text.
class TextTags {
public:
    // Takes in all tags at this position, and moves it behind them.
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
