#pragma once
#include "core/config/SystemConfigurationAsset.h"
#include "services/consent/ComplianceManager.h"

// Settings of the ComplianceManager: whether the game is aimed at children, which adverts it shows, and where the files
// with the legal rules are.
class QVComplianceConfiguration : public SystemConfigurationAsset {
public:
    ComplianceManager::InitialisationData CreateInitialisationData(std::string_view appVersion) const;
    void Validate() override;

    bool AppAimedAtChildren() const { return m_appAimedAtChildren; }
    bool AppUsesBehaviouralAds() const { return m_appUsesBehaviouralAds; }
    bool UseNativeCmp() const { return m_useNativeCMP; }
    const std::string& CacheFileName() const { return m_cacheFileName; }
    const std::string& VersionFileURL() const { return m_versionFileURL; }
    const std::string& VersionFileURLDevelopment() const { return m_versionFileURLDevelopment; }
    const std::string& CountryRegulationIndexFileURL() const { return m_countryRegulationIndexFileURL; }
    const std::string& CountryRegulationIndexFileURLDevelopment() const {
        return m_countryRegulationIndexFileURLDevelopment;
    }
    const std::string& LegalFolderInResources() const { return m_legalFolderInResources; }
    const std::string& VersionFilePathResources() const { return m_versionFilePathResources; }
    const std::string& CountryRegulationIndexFilePathResources() const {
        return m_countryRegulationIndexFilePathResources;
    }

    // Returns the purposes of data use to which the player must consent before adverts may be personalised. Each number
    // is an index, from 0, in the consent platform's list of purposes.
    std::span<const int> CMPRequiredPurposeIndices() const { return m_cmpRequiredPurposeIndices; }
    std::span<const int> CMPRequiredLegitimateInterestIndices() const { return m_cmpRequiredLegitimateInterestIndices; }

    // PackagedVersion and PackagedCountryIndex return the text of a JSON file that comes with the game. The text is
    // empty if the file is missing.
    std::string PackagedVersion() const { return ReadPackaged(VersionFilePathResources()); }
    std::string PackagedCountryIndex() const { return ReadPackaged(CountryRegulationIndexFilePathResources()); }

    // Used by editors and packaging tools only, not by the game.
    static constexpr std::string_view MinimumGoogleAdsSDKVersionIOS = "10.7.0";
    // ">= 10.7.0" becomes "10.7.0"; empty if there is no version
    static std::string ExtractVersion(const std::string& requirement);
    bool SimulateCmpInEditor() const { return m_simulateCMPInEditor; }
    const std::string& GoogleAdsSDKVersionIOS() const { return m_googleAdsSDKVersionIOS; }
    const std::string& GoogleAdMobUnitAdID() const { return m_googleAdMobUnitAdID; }

private:
    std::string ReadPackaged(std::string_view file) const;

    bool m_appAimedAtChildren = true, m_appUsesBehaviouralAds = false, m_useNativeCMP = false;
    std::string m_cacheFileName = "legalcache.json";
    std::string m_versionFileURL, m_versionFileURLDevelopment;
    std::string m_countryRegulationIndexFileURL, m_countryRegulationIndexFileURLDevelopment;
    std::string m_legalFolderInResources = "Legal";
    std::string m_versionFilePathResources = "version", m_countryRegulationIndexFilePathResources = "countryIndex";
    std::vector<int> m_cmpRequiredPurposeIndices{0, 2, 3}, m_cmpRequiredLegitimateInterestIndices{1, 6, 8, 9};
    bool m_simulateCMPInEditor = false;
    std::string m_googleAdsSDKVersionIOS = fmt::format(">= {}", MinimumGoogleAdsSDKVersionIOS), m_googleAdMobUnitAdID;

    DESCRIBE(QVComplianceConfiguration, SystemConfigurationAsset, m_appAimedAtChildren, m_cacheFileName,
             m_appUsesBehaviouralAds, m_useNativeCMP, m_simulateCMPInEditor, m_versionFileURL,
             m_versionFileURLDevelopment, m_countryRegulationIndexFileURL, m_countryRegulationIndexFileURLDevelopment,
             m_legalFolderInResources, m_versionFilePathResources, m_countryRegulationIndexFilePathResources,
             m_googleAdsSDKVersionIOS, m_googleAdMobUnitAdID, m_cmpRequiredPurposeIndices,
             m_cmpRequiredLegitimateInterestIndices)
};

class QVCompliance {};
