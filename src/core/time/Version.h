#pragma once
#include "engine/base/Result.h"
#include <compare>
#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {
class Loader;
struct Authored;
}

namespace Quovell {

// A version number such as 1.12.3. Missing parts count as 0, so 1.2 equals 1.2.0.
class Version {
public:
    Version() = default;
    // If the text is invalid, logs an error and uses version 0.
    explicit Version(std::string_view text);
    explicit Version(std::vector<std::uint32_t> numbers) : m_numericIdentifiers(std::move(numbers)) {}

    // If this fails, the error says which part is wrong.
    static engine::Result<Version> Parse(std::string_view text);
    static bool IsVersionStringValid(std::string_view text) { return Parse(text).has_value(); }

    // Leaves out leading zeros: "01.002" becomes "1.2".
    std::string ToString() const;
    std::size_t Hash() const;

    std::weak_ordering operator<=>(const Version& other) const;
    bool operator==(const Version& other) const { return *this <=> other == 0; }

private:
    std::vector<std::uint32_t> m_numericIdentifiers;
};

// Reads a version from the content files, in which it is a text.
void LoadAuthored(Version& version, const engine::Authored& data, engine::Loader& loader);

}

template <> struct std::hash<Quovell::Version> {
    std::size_t operator()(const Quovell::Version& version) const { return version.Hash(); }
};

using Quovell::Version;
