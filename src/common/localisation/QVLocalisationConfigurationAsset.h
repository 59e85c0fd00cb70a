#pragma once
#include "core/config/SystemConfigurationAsset.h"

// Settings of the StringTable. Part of the SystemConfiguration.
class QVLocalisationConfigurationAsset : public SystemConfigurationAsset {
public:
    // The folder with the translated texts, inside the folder of the installed package.
    const std::string& LocalisedDefinitionsDirectory() const { return m_localisedDefinitionsDirectory; }
    void Validate() override;

private:
    std::string m_localisedDefinitionsDirectory = "Language Strings";

    DESCRIBE(QVLocalisationConfigurationAsset, SystemConfigurationAsset, m_localisedDefinitionsDirectory)
};
