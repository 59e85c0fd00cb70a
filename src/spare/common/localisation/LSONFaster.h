#pragma once
#include "core/Engine.h"
#include "core/collections/OrderedMap.h"
#include "core/time/Version.h"
#include "engine/text/Numbers.h"

// Parses a text of named blocks. A key can be limited to a platform, country, language or minimum version:
//    root: 'shop'
//    {
//        title: 'Shop'
//        title-french-7.2: 'Boutique'
//    }
// If a key is set several times, the line that fits this device best is kept.
class LSONFaster {
public:
    FLAG_ENUMERATION(LSONFlags, None = 0, AllowDuplicateRoots = 1)

    struct Property {
        // The kinds of qualifiers in a key: "title-french-7.2" has a language and a version. If several lines set the
        // same key, the highest sum of flags wins.
        FLAG_ENUMERATION(ImportanceFlag, None = 0, Version = 1, Language = 2, Locale = 4, Platform = 8)

        bool AsBool() const;
        std::optional<int> AsInt() const { return ParseNumber<int>(value); }
        std::optional<float> AsFloat() const { return ParseNumber<float>(value); }
        std::optional<double> AsDouble() const { return ParseNumber<double>(value); }

        std::string value;
        ImportanceFlag importance = ImportanceFlag::None;
        std::optional<Quovell::Version> version;
    };
    using PropertySet = OrderedMap<std::string, Property>;
    // All blocks of the parsed text that have the same name. Contains only the first block unless AllowDuplicateRoots
    // is set.
    using Root = std::vector<PropertySet>;

    // Stops at the first line that cannot be parsed, and keeps the blocks before it.
    explicit LSONFaster(std::string_view text = {}, LSONFlags flags = LSONFlags::None);

    const OrderedMap<std::string, Root>& Roots() const { return m_roots; }
    // `name` must be in lower case. Returns null if there is no root with this name.
    const Root* FindRoot(std::string_view name) const;
    // Searches only the first block that is named `rootName`. Both arguments must be in lower case.
    const Property* FindProperty(std::string_view rootName, std::string_view key) const;
    // Returns the parsed text, but only with the lines that are meant for this device and language.
    std::string ToString() const;

private:
    void AddRoot(const std::string& name, PropertySet properties);

    LSONFlags m_flags;
    OrderedMap<std::string, Root> m_roots;
};
