#pragma once
#include "core/collections/OrderedMap.h"
#include <optional>
#include <span>

namespace Quovell {

// Reads lines of the form key=value. Every line gives an entry or is skipped, so nothing can fail.
class KeyValueParser {
public:
    static constexpr char DefaultEntrySeparator = '\n', DefaultKeyValueSeparator = '=';
    // A line without the separator is a key without a value. Of two lines with one key the later counts.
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
