#pragma once
#include "core/config/SystemConfigurationAsset.h"

namespace Quovell {

// Implemented by the configuration of a module that adds a Gradle file to an Android build.
class IGradleFileConfig {
public:
    static constexpr std::string_view DefaultGradlePath = "/NativeAndroid~/build.gradle";
    static constexpr std::string_view DefaultGradleTemplatePath = "/NativeAndroid~/build.2020gradle";
    virtual const std::string& PathToGradleTemplateFile() const = 0; // if empty, DefaultGradleTemplatePath is used
    virtual const std::string& PathToGradleFile() const = 0;         // if empty, DefaultGradlePath is used

protected:
    ~IGradleFileConfig() = default;
};

// Implemented by the configuration of a module that adds a manifest to an Android build.
class IManifestFileConfig {
public:
    static constexpr std::string_view DefaultManifestPath = "/NativeAndroid~/AndroidManifest.xml";
    static constexpr std::string_view DefaultManifestTemplatePath = "/NativeAndroid~/TemplateAndroidManifest.xml";
    virtual const std::string& PathToManifestTemplateFile() const = 0; // if empty, DefaultManifestTemplatePath is used
    virtual const std::string& PathToManifestFile() const = 0;         // if empty, DefaultManifestPath is used

protected:
    ~IManifestFileConfig() = default;
};

// Settings for adding the native code of the QVCore to an Android build. Packaging tools read them; the game only
// validates them.
class AndroidConfigurationAsset : public SystemConfigurationAsset, public IGradleFileConfig {
public:
    const std::string& PathToGradleTemplateFile() const override { return m_gradleTemplateFileOverride; }
    const std::string& PathToGradleFile() const override { return m_gradleFileOverride; }
    const std::string& PathToVessaPlayerActivitySourceFile() const { return m_pathToVessaPlayerActivitySourceFile; }
    const std::string& VessaPlayerActivityFileOverride() const { return m_vessaPlayerActivityFileOverride; }
    const std::string& GradlePluginDependencyImplementation() const { return m_gradlePluginDependencyImplementation; }

    void Validate() override;

private:
    std::string m_gradleTemplateFileOverride, m_gradleFileOverride;
    std::string m_pathToVessaPlayerActivitySourceFile = "src/main/java/VessaPlayerActivity.java";
    std::string m_vessaPlayerActivityFileOverride;
    std::string m_gradlePluginDependencyImplementation = "implementation project(path: ':Plugin')";

    DESCRIBE(AndroidConfigurationAsset, SystemConfigurationAsset, m_gradleTemplateFileOverride, m_gradleFileOverride,
             m_pathToVessaPlayerActivitySourceFile, m_vessaPlayerActivityFileOverride,
             m_gradlePluginDependencyImplementation)
};

}
