#pragma once
#include "core/Engine.h"
#include "core/collections/OrderedMap.h"
#include "core/time/Version.h"
#include "engine/text/Numbers.h"

// A small text of named blocks, whose keys may be meant for one platform, country, language or version and up:
//   root: 'shop'
//   {
//       title: 'Shop'
//       title-french-7.2: 'Boutique'
//   }
// Reading keeps, for each key, the line that fits this game best. Names and keys are kept in lower case.
class LSONFaster {
public:
    FLAG_ENUMERATION(LSONFlags, None = 0, AllowDuplicateRoots = 1)

    struct Property {
        // A higher sum wins, and then a later version.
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
    using Root = std::vector<PropertySet>; // one for each block of its name, if duplicates are allowed

    // A line that cannot be read ends the reading; the blocks before it stay.
    explicit LSONFaster(std::string_view text = {}, LSONFlags flags = LSONFlags::None);

    const OrderedMap<std::string, Root>& Roots() const { return m_roots; }
    // Both may be none. A property is that of the root's first block.
    const Root* FindRoot(std::string_view name) const;
    const Property* FindProperty(std::string_view rootName, std::string_view key) const;
    // Without qualifiers and quotes.
    std::string ToString() const;

private:
    void AddRoot(const std::string& name, PropertySet properties);

    LSONFlags m_flags;
    OrderedMap<std::string, Root> m_roots;
};
