#pragma once
#include "core/config/SystemConfigurationAsset.h"

// The settings of the StringTable, which it asks the SystemConfiguration for.
class QVLocalisationConfigurationAsset : public SystemConfigurationAsset {
public:
    // Where the text files lie in the package.
    const std::string& LocalisedDefinitionsDirectory() const { return m_localisedDefinitionsDirectory; }
    void Validate() override;

private:
    std::string m_localisedDefinitionsDirectory = "Language Strings";

    DESCRIBE(QVLocalisationConfigurationAsset, SystemConfigurationAsset, m_localisedDefinitionsDirectory)
};
