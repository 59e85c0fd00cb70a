#include "core/properties/PropertyFileText.h"
#include <fmt/format.h>

namespace Quovell::PropertyFileText {
namespace {

// Removes the first line and returns it. Returns nothing if the line doesn't end with a line break, because the text is
// incomplete.
std::optional<std::string_view> TakeLine(std::string_view& text) {
    const std::size_t end = text.find('\n');
    if (end == text.npos) return {};
    std::string_view line = text.substr(0, end);
    text.remove_prefix(end + 1);
    if (line.ends_with('\r')) line.remove_suffix(1);
    return line;
}

template <class T> std::optional<T> TakeNumber(std::string_view& text) {
    return TakeLine(text).and_then(engine::ParseNumber<T>);
}

}

std::string Write(const QVPropertyList& properties, int clientVersion) {
    std::string text = fmt::format("{}\n{}\n", clientVersion, properties.Properties().size());
    for (const QVPropertyList::Property& property : properties.Properties())
        text += fmt::format("{}\n{}\n", property.nameCRC, property.value);
    return text;
}

std::optional<QVPropertyList> Read(std::string_view text, int clientVersion) {
    // A version that can't be read gives an empty optional, which also counts as different.
    if (TakeNumber<int>(text) != clientVersion) return {};
    const std::optional<int> count = TakeNumber<int>(text);
    if (!count || *count < 0) return {};

    QVPropertyList properties;
    for (int i = 0; i < *count; ++i) {
        const std::optional<std::uint32_t> nameCRC = TakeNumber<std::uint32_t>(text);
        const std::optional<std::string_view> value = TakeLine(text);
        if (!nameCRC || !value) return {};
        // If a hash occurs twice, the later value wins. A hash of 0 is dropped.
        properties.AddProperty("", *nameCRC, *value);
    }
    return properties;
}

}
