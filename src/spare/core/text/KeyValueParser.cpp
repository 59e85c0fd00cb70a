/*
 * Cuts a text into lines and splits a line at its first separator, so a value may contain the
 * separator: `a=b=c` gives key `a` and value `b=c`.
 */
#include "spare/core/text/KeyValueParser.h"
#include "engine/text/Strings.h"

namespace Quovell {

KeyValueParser::Entries KeyValueParser::Parse(std::string_view text) const {
    return Parse(engine::Split(text, m_entrySeparator));
}

KeyValueParser::Entries KeyValueParser::Parse(std::span<const std::string> lines) const {
    const auto tidy = [this](std::string_view part) { return m_trimWhiteSpace ? engine::Trimmed(part) : part; };
    Entries entries;
    for (const std::string_view line : lines) {
        if (engine::IsBlank(line)) continue;
        const std::size_t separator = line.find(m_keyValueSeparator);
        // Without a separator, `separator` is `npos` and the key is the whole line.
        const std::string_view key = tidy(line.substr(0, separator));
        if (separator != line.npos) entries[key] = std::string(tidy(line.substr(separator + 1)));
        else if (!m_trimNullValues) entries[key].reset();
    }
    return entries;
}

}
