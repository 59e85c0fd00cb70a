#pragma once
#include "core/collections/OrderedMap.h"
#include <optional>
#include <span>

namespace Quovell {

// Parses lines of the form key=value. Skips blank lines, and never fails.
class KeyValueParser {
public:
    static constexpr char DefaultEntrySeparator = '\n', DefaultKeyValueSeparator = '=';
    // A line without a separator is a key without a value. If a key occurs twice, the later line is used.
    using Entries = OrderedMap<std::string, std::optional<std::string>>;

    KeyValueParser& TrimWhiteSpace(bool trim) { return m_trimWhiteSpace = trim, *this; }
    KeyValueParser& TrimNullValues(bool trim) { return m_trimNullValues = trim, *this; }
    KeyValueParser& SetEntrySeparator(char separator) { return m_entrySeparator = separator, *this; }
    KeyValueParser& SetKeyValueSeparator(char separator) { return m_keyValueSeparator = separator, *this; }

    Entries Parse(std::string_view text) const;
    Entries Parse(std::span<const std::string> lines) const;

private:
    bool m_trimWhiteSpace = true, m_trimNullValues = false;
    char m_entrySeparator = DefaultEntrySeparator, m_keyValueSeparator = DefaultKeyValueSeparator;
};

}
