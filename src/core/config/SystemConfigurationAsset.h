#pragma once
#include "core/Engine.h"

namespace Quovell {

// The base of a module's settings, which it asks the SystemConfiguration for.
class SystemConfigurationAsset : public Asset {
public:
    // Logs what is wrong with the settings.
    virtual void Validate() = 0;

protected:
    // For such checks. With a folder, the path counts from there even if it begins with a slash.
    static bool ValidateDirectory(std::string_view path, std::string_view relativeTo);
    static bool FileExists(std::string_view path, std::string_view relativeTo);
    static bool ValidateFile(std::string_view path, std::string_view relativeTo) {
        return FileExists(path, relativeTo);
    }

private:
    // Notes of whoever authors it; the game reads neither.
    Ref<SystemConfigurationAsset> m_baseAsset;
    std::vector<std::string> m_overriddenFields;

    DESCRIBE(SystemConfigurationAsset, Asset, m_baseAsset, m_overriddenFields)
};

}

using Quovell::SystemConfigurationAsset;
