#pragma once
#include "core/Engine.h"
#include "engine/text/Unicode.h"

// Describes a class or an enumeration, for code that looks up its members by name.
class MPType {
public:
    explicit MPType(const Type& type) : m_instance(&type) {}
    explicit MPType(const Enumeration&) {}

    bool IsEnum() const { return !m_instance; }
    bool IsAssignableFrom(const Type& other) const { return m_instance && other.IsA(*m_instance); }

    // Returns the fields of the class, then those of its base classes.
    std::vector<const Member*> GetFields() const;
    const Member* GetMethod(std::string_view name) const; // also searches the base classes; null if not found

private:
    const Type* m_instance = nullptr;
};

namespace MPTextInfo {
using engine::ToTitleCase;
}

// Endings of file names and asset names. They show whether a file or asset is for this platform only or for all
// platforms.
namespace Platform {
inline constexpr std::string_view PlatformPostFix = " - Android", PlatformPostFixNoSpacesLowerCase = "android";
inline constexpr std::string_view CommonPostFix = " - Common";
}
