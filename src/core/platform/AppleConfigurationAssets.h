/*
 * Holds the file names, frameworks, linker flags, paths and icons for Apple builds. Code that
 * needs only the native files and their path can treat both assets alike through the shared
 * interface. Each asset stores required names apart from additional ones, and its getters join the
 * two on every call.
 */
#pragma once
#include "core/config/SystemConfigurationAsset.h"
#include "engine/graphics/assets/Texture.h"

// Settings for adding the native code of the QVCore to a build for iOS or macOS. Packaging tools read them; the game
// only validates them.
namespace Quovell {

// The destructor is protected and not virtual, so an asset cannot be deleted through this
// interface and must be owned by another type.
class IModuleConfigurationWithFileList {
public:
    virtual std::vector<std::string> GetIncludedNativeFiles() const = 0; // without duplicates
    virtual const std::string& GetNativeCodePath() const = 0;

protected:
    ~IModuleConfigurationWithFileList() = default;
};

class iOSConfigurationAsset : public SystemConfigurationAsset, public IModuleConfigurationWithFileList {
public:
    // Width and height, in pixels, that Validate demands of each alternate icon.
    static constexpr int IconSize = 1024;
    struct AlternateIcon {
        std::string name; // the icon's name in the developer portal of the app store
        Ref<Texture> icon;
        DESCRIBE(AlternateIcon, void, name, icon)
    };

    std::vector<std::string> GetIncludedNativeFiles() const override;
    const std::string& GetNativeCodePath() const override { return m_nativeCodePath; }
    // Builds a new list on each call, like GetIncludedNativeFiles, so keep the result when it is
    // needed more than once.
    std::vector<std::string> IncludedFrameworks() const;
    // This and the next getter return views of the stored vectors, which are valid only while the
    // asset exists and the vectors are unchanged.
    std::span<const std::string> MainTargetOtherLdflags() const { return m_mainTargetOtherLdflags; }
    std::span<const AlternateIcon> AlternateIconData() const { return m_alternateIconData; }

    void Validate() override;

private:
    std::vector<std::string> m_requiredNativeFiles{"QVCore.h",
                                                   "QVCore.mm",
                                                   "QVOutput.h",
                                                   "QVOutput.m",
                                                   "CoreUtilities.h",
                                                   "CoreUtilities.mm",
                                                   "ApplicationCore.h",
                                                   "ApplicationCore.mm",
                                                   "ApplicationModuleBase.h",
                                                   "ApplicationModuleBase.mm",
                                                   "QVHealthMonitor.h",
                                                   "QVHealthMonitor.mm"};
    std::vector<std::string> m_requiredFrameworks = {"GameKit.framework", "StoreKit.framework"};
    // The first two extend the required lists, and repeating a required name there does no harm
    // because the join drops it. The linker flags are handed out as stored, duplicates included.
    std::vector<std::string> m_includedNativeFiles, m_includedFrameworks, m_mainTargetOtherLdflags;
    std::string m_nativeCodePath = "/NativeiOS~/";
    std::vector<AlternateIcon> m_alternateIconData;

    DESCRIBE(iOSConfigurationAsset, SystemConfigurationAsset, m_requiredNativeFiles, m_requiredFrameworks,
             m_includedNativeFiles, m_includedFrameworks, m_mainTargetOtherLdflags, m_nativeCodePath,
             m_alternateIconData)
};

// Has no frameworks, linker flags or icons, which leaves Validate with nothing to check.
class MacOSConfigurationAsset : public SystemConfigurationAsset, public IModuleConfigurationWithFileList {
public:
    std::vector<std::string> GetIncludedNativeFiles() const override;
    const std::string& GetNativeCodePath() const override { return m_nativeCodePath; }

    void Validate() override {}

private:
    // Names may contain a folder. The join compares whole texts, so "QVOutput.h" and
    // "QVMacCore/QVOutput.h" would count as two different files.
    std::vector<std::string> m_requiredNativeFiles{"CoreUtilities.h", "CoreUtilities.mm",     "QVMacCore.h",
                                                   "QVMacCore.mm",    "QVMacCore/QVOutput.h", "QVMacCore/QVOutput.m"};
    std::vector<std::string> m_includedNativeFiles;
    std::string m_nativeCodePath = "/NativeMacOS~/QVMacCore/";

    DESCRIBE(MacOSConfigurationAsset, SystemConfigurationAsset, m_requiredNativeFiles, m_includedNativeFiles,
             m_nativeCodePath)
};

}
