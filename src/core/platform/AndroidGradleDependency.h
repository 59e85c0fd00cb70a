/*
 * Describes a Gradle dependency as a name and a version, and a bill of materials as a dependency
 * that also lists others. The text form puts the separator between name and version, and the
 * constructor that takes one text splits it there again.
 */
#pragma once
#include "core/Engine.h"
#include "core/time/Version.h"

namespace Quovell {

class AndroidGradleDependency {
public:
    static constexpr char FormatSeparator = ':';

    AndroidGradleDependency() = default;
    // Takes a text such as "group:library:1.2.3". A text without a colon is only a name.
    explicit AndroidGradleDependency(std::string_view nameAndVersion);
    AndroidGradleDependency(std::string name, Version version)
        : m_name(std::move(name)), m_version(std::move(version)) {}
    AndroidGradleDependency(std::string name, std::string_view version) : m_name(std::move(name)), m_version(version) {}

    const std::string& Name() const { return m_name; }
    std::string GetVersion() const { return m_version.ToString(); }
    // Writes the separator even if no version was given, so a dependency made from a name alone
    // does not give back the same text.
    std::string ToString() const { return m_name + FormatSeparator + GetVersion(); }

private:
    std::string m_name;
    Version m_version;

    DESCRIBE(AndroidGradleDependency, void, m_name, m_version)
};

// A dependency that determines the versions of other dependencies.
class AndroidBillOfMaterials : public AndroidGradleDependency {
public:
    using AndroidGradleDependency::AndroidGradleDependency;

    // The span views the vector in this object, so it must not be used after the object is gone.
    std::span<const AndroidGradleDependency> VersionControlledDependencies() const {
        return m_versionControlledDependencies;
    }

private:
    std::vector<AndroidGradleDependency> m_versionControlledDependencies;

    DESCRIBE(AndroidBillOfMaterials, AndroidGradleDependency, m_versionControlledDependencies)
};

}
