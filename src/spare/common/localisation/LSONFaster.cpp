/*
 * Parses the text line by line into roots, and keeps only what applies to this device. The
 * constructor cleans each line, splits it into key and value, and hands the lines of a named block
 * to AddProperty, which checks the qualifiers and decides between lines for the same key. A
 * closing brace passes the finished set to AddRoot. Because the choice is made while parsing, a
 * change of language needs a new parse.
 */
#include "spare/common/localisation/LSONFaster.h"
#include "common/localisation/QVLanguageState.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

using Property = LSONFaster::Property;

namespace {

constexpr std::size_t mostQualifiers = 3;
constexpr std::string_view ownPlatform = "android";
constexpr std::string_view platforms[] = {"ios", "amazon", ownPlatform, "wp8", "metro", "unknown"};

// Removes spaces at both ends, and invisible characters that come with pasted text.
std::string TrimmedLine(std::string_view line) {
    constexpr std::u32string_view invisible = U"\u200B\uFEFF\u180E\u202F\u205F";
    std::u32string characters = ToUtf32(Trimmed(line));
    // If all characters are invisible, the search returns npos, and adding 1 wraps to 0, so the
    // whole line is erased.
    characters.erase(characters.find_last_not_of(invisible) + 1);
    return ToUtf8(characters.erase(0, characters.find_first_not_of(invisible)));
}

struct KeyAndValue {
    std::string key, value;
};

// Splits "key: value". Returns nothing if there is a second colon outside quotes.
std::optional<KeyAndValue> SplitLine(std::string_view line) {
    std::vector<std::string> parts(1);
    bool quoted = false;
    for (const char letter : line) {
        // Quotes only switch the state and are not copied: "title: 'Shop: new'" gives the key
        // "title" and the value "Shop: new".
        if (letter == '\'') quoted = !quoted;
        else if (letter == ':' && !quoted) parts.emplace_back();
        else parts.back() += letter;
    }
    if (parts.size() > 2) return {};
    // A line without a colon, such as a blank one, gives an empty key. The constructor skips it
    // inside a block instead of ending the parse.
    if (parts.size() < 2) return KeyAndValue();
    return KeyAndValue{ToLower(Trimmed(parts[0])), std::string(Trimmed(parts[1]))};
}

// Returns true if this device meets `qualifier`, for example "french" or "7.2" (the minimum version). Sets the flag for
// this kind of qualifier in property.importance.
bool Qualify(Property& property, std::string_view key, std::string_view qualifier) {
    using enum Property::ImportanceFlag;
    // The order of the checks matters: "7.2" and "ios" have three characters, and would otherwise
    // be taken for countries.
    if (qualifier.contains('.')) {
        const Result<Quovell::Version> version = Quovell::Version::Parse(qualifier);
        if (!version) return false;
        property.importance |= Version;
        property.version = *version;
        return *version <= Quovell::Version(Device::version());
    }
    if (std::ranges::find(platforms, qualifier) != std::end(platforms)) {
        property.importance |= Platform;
        return qualifier == ownPlatform;
    }
    if (qualifier.size() < 3) {
        QVOutput::Log("LSONFaster - BreakdownPropertyName has a problem? : {} - {}", key, qualifier);
        return false;
    }
    const bool isCountry = qualifier.size() == 3;
    property.importance |= isCountry ? Locale : Language;
    return qualifier == (isCountry ? QVLanguageState::GetISOLocaleStringLowerCase()
                                   : QVLanguageState::GetCurrentLanguageStringLowerCase());
}

void AddProperty(LSONFaster::PropertySet& properties, const KeyAndValue& line) {
    const std::vector<std::string> parts = Split(line.key, '-');
    const std::string& key = parts.front();
    // The first part is the key itself, so it doesn't count as a qualifier.
    if (parts.size() > 1 + mostQualifiers)
        return QVOutput::Log("LSONFaster - BreakdownPropertyName property has too many properties? : {} - {}", key,
                             line.value);
    Property property{line.value};
    // All qualifiers must fit. A single mismatch drops the line.
    for (const std::string& qualifier : std::span(parts).subspan(1))
        if (!Qualify(property, key, qualifier)) return;

    if (properties.try_emplace(key, property).second) return;
    Property& old = properties[key];
    // Compares the kinds of qualifiers first, then the version. A platform (8) beats language,
    // country and version together (2 + 4 + 1 = 7). Between two lines with only a version, 7.2
    // replaces 7.0. On a tie the older line stays, with a warning if there is no version.
    if (std::tie(property.importance, property.version) > std::tie(old.importance, old.version)) old = property;
    else if (property.importance == old.importance && !property.version)
        QVOutput::LogWarning("LSONFaster - Duplicate property {} old={} new={}", key, old.value, property.value);
}

}

bool Property::AsBool() const {
    return EqualIgnoringCase(value, "true") || EqualIgnoringCase(value, "yes") || value == "1";
}

LSONFaster::LSONFaster(std::string_view text, LSONFlags flags) : m_flags(flags) {
    std::string name;
    PropertySet properties;
    bool inBlock = false;
    for (const std::string& written : Split(text, '\n')) {
        const std::string line = TrimmedLine(written);
        if (line == "{" || line == "}") {
            inBlock = line == "{";
            // Only a closing brace stores a block, so one that is cut off at the end of the text
            // is lost. The exchanges leave name and properties empty for the next block.
            if (!inBlock && !name.empty()) AddRoot(std::exchange(name, {}), std::exchange(properties, {}));
            continue;
        }
        // Other text between blocks is ignored, but a line that contains "root" must be a valid
        // root line, or parsing ends.
        if (!inBlock && !line.contains("root")) continue;
        const std::optional<KeyAndValue> parts = SplitLine(line);
        if (!parts || (!inBlock && (parts->key != "root" || parts->value.empty()))) return;
        if (!inBlock) name = ToLower(parts->value);
        else if (!name.empty() && !parts->key.empty()) AddProperty(properties, *parts);
    }
}

void LSONFaster::AddRoot(const std::string& name, PropertySet properties) {
    Root& root = m_roots[name];
    // The first block is always added, so no stored root is empty. FindProperty relies on this
    // when it calls front().
    if (root.empty() || HasFlag(m_flags, LSONFlags::AllowDuplicateRoots)) root.push_back(std::move(properties));
}

const LSONFaster::Root* LSONFaster::FindRoot(std::string_view name) const {
    const auto found = m_roots.find(name);
    return found == m_roots.end() ? nullptr : &found->second;
}

const Property* LSONFaster::FindProperty(std::string_view rootName, std::string_view key) const {
    const Root* root = FindRoot(rootName);
    if (!root) return nullptr;
    const auto found = root->front().find(key);
    return found == root->front().end() ? nullptr : &found->second;
}

// Keys come out without qualifiers and values without quotes: "title-french-7.2: 'Boutique'"
// becomes "title: Boutique".
std::string LSONFaster::ToString() const {
    std::string text;
    for (const auto& [name, root] : m_roots) {
        for (const PropertySet& properties : root) {
            text += fmt::format("root: {}\n{{\n", name);
            for (const auto& [key, property] : properties) text += fmt::format("\t{}: {}\n", key, property.value);
            text += "}\n\n";
        }
    }
    return text;
}
