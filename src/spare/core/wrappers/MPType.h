#pragma once
#include "core/Engine.h"
#include "engine/text/Unicode.h"

// A described class or a named enumeration, for code that looks its members up by name.
class MPType {
public:
    explicit MPType(const Type& type) : m_instance(&type) {}
    explicit MPType(const Enumeration&) {}

    bool IsEnum() const { return !m_instance; }
    bool IsAssignableFrom(const Type& other) const { return m_instance && other.IsA(*m_instance); }

    // Both look at the class first, then at its bases.
    std::vector<const Member*> GetFields() const;
    const Member* GetMethod(std::string_view name) const; // none if there is no such

private:
    const Type* m_instance = nullptr;
};

namespace MPTextInfo {
using engine::ToTitleCase;
}

// What the names of files and assets end in that belong to one platform, or to all.
namespace Platform {
inline constexpr std::string_view PlatformPostFix = " - Android", PlatformPostFixNoSpacesLowerCase = "android";
inline constexpr std::string_view CommonPostFix = " - Common";
}
