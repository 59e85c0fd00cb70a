/*
 * Joins the required and the additional names of native files and frameworks for packaging, and
 * checks the alternate icons. Both assets use the same helper, so required names come first.
 */
#include "core/platform/AppleConfigurationAssets.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Strings.h"

namespace Quovell {

REGISTER_TYPE(iOSConfigurationAsset);
REGISTER_TYPE(MacOSConfigurationAsset);

// Keeps the first occurrence of each name, in order: a, b and b, c give a, b, c. A name repeated
// within one list is dropped too.
static std::vector<std::string> Union(std::span<const std::string> first, std::span<const std::string> second) {
    std::vector<std::string> all;
    for (const auto names : {first, second})
        for (const std::string& name : names)
            if (std::ranges::find(all, name) == all.end()) all.push_back(name);
    return all;
}

std::vector<std::string> iOSConfigurationAsset::GetIncludedNativeFiles() const {
    return Union(m_requiredNativeFiles, m_includedNativeFiles);
}

std::vector<std::string> iOSConfigurationAsset::IncludedFrameworks() const {
    return Union(m_requiredFrameworks, m_includedFrameworks);
}

void iOSConfigurationAsset::Validate() {
    for (const auto& [name, icon] : m_alternateIconData) {
        if (IsBlank(name)) QVOutput::LogError("Alternate icons require a name.");
        // An entry without a texture passes this check; the size matters only once an icon is set.
        if (icon && (icon->Width() != IconSize || icon->Height() != IconSize))
            QVOutput::LogError("Alternate icons must be {0}x{0}px.", IconSize);
    }
}

std::vector<std::string> MacOSConfigurationAsset::GetIncludedNativeFiles() const {
    return Union(m_requiredNativeFiles, m_includedNativeFiles);
}

}
