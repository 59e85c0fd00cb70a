#pragma once
#include "core/Engine.h"

namespace Quovell {

// Base class for the settings of a module. The module gets them from the SystemConfiguration.
class SystemConfigurationAsset : public Asset {
public:
    // Logs what is wrong with the settings.
    virtual void Validate() = 0;

protected:
    // Returns true if the folder exists. `path` is relative to the folder `relativeTo`, even if it begins with a slash.
    static bool ValidateDirectory(std::string_view path, std::string_view relativeTo);
    static bool FileExists(std::string_view path, std::string_view relativeTo);
    static bool ValidateFile(std::string_view path, std::string_view relativeTo) {
        return FileExists(path, relativeTo);
    }

private:
    // m_baseAsset and m_overriddenFields are notes for authors of content. The game does not read them.
    Ref<SystemConfigurationAsset> m_baseAsset;
    std::vector<std::string> m_overriddenFields;

    DESCRIBE(SystemConfigurationAsset, Asset, m_baseAsset, m_overriddenFields)
};

}

using Quovell::SystemConfigurationAsset;
