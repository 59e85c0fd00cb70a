/*
 * Splits a dependency text at its last colon, so "group:library:1.2.3" becomes the name
 * "group:library" and the version 1.2.3.
 */
#include "core/platform/AndroidGradleDependency.h"

Quovell::AndroidGradleDependency::AndroidGradleDependency(std::string_view nameAndVersion) {
    const std::size_t separator = nameAndVersion.rfind(FormatSeparator);
    m_name = nameAndVersion.substr(0, separator);
    if (separator != std::string_view::npos) m_version = Version(nameAndVersion.substr(separator + 1));
}
