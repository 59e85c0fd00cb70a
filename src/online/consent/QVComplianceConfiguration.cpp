/*
 * Fills the compliance manager's initialisation data from this configuration's fields, the device,
 * the service settings and the legal texts packed with the game. The kind of build decides which
 * addresses go in, while Validate looks at those of both kinds, so a gap in the production set
 * also shows up in a development build.
 */
#include "online/consent/QVComplianceConfiguration.h"

#include "core/logging/QVOutput.h"
#include "core/platform/QVCore.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/text/Strings.h"
#include "online/platform/ServiceSettings.h"

REGISTER_TYPE(QVComplianceConfiguration);

ComplianceManager::InitialisationData
QVComplianceConfiguration::CreateInitialisationData(std::string_view appVersion) const {
    // Asked once, so that both addresses below belong to the same kind of build.
    const bool isDevelopment = QVDebug::IsDevelopmentBuild();
    ComplianceManager::InitialisationData data;
    data.m_cacheFileName = m_cacheFileName;
    data.m_versionFileURL = isDevelopment ? m_versionFileURLDevelopment : m_versionFileURL;
    data.m_countryRegulationIndexFileURL =
        isDevelopment ? m_countryRegulationIndexFileURLDevelopment : m_countryRegulationIndexFileURL;
    data.m_packagedVersionJSON = PackagedVersion();
    data.m_packageCountryRegulationIndexJSON = PackagedCountryIndex();
    data.m_isoCountryCode = QVCore::GetDeviceISO2CountryCode();
    data.m_appVersion = appVersion;
    data.m_appAimedAtChildren = m_appAimedAtChildren;
    // The setting that brings a consent platform also gives it something to ask.
    data.m_appUsesBehaviouralAds = m_appUsesBehaviouralAds || ServiceSettings::consentPlatform();
    // Either source is enough: the service setting can switch this on, but cannot switch it off
    // when the field is true.
    data.m_useNativeCMP = m_useNativeCMP || ServiceSettings::consentPlatform();
    return data;
}

// The file is looked up below the legal folder, so folder "Legal" and file "version" load
// "Legal/version". A missing asset gives an empty text, without an error here.
std::string QVComplianceConfiguration::ReadPackaged(std::string_view file) const {
    const Ref<TextAsset> asset = Resources::Load<TextAsset>(fmt::format("{}/{}", m_legalFolderInResources, file));
    return asset ? std::string(asset->Text()) : "";
}

// Logs one error for each blank address and carries on, so a single pass reports up to four. It
// changes nothing and returns no verdict.
void QVComplianceConfiguration::Validate() {
    const auto require = [](std::string_view address, std::string_view file, std::string_view build) {
        if (IsBlank(address)) QVOutput::LogError("Must specify a valid {} file URL for {}.", file, build);
    };
    require(m_versionFileURL, "version", "production");
    require(m_versionFileURLDevelopment, "version", "development");
    require(m_countryRegulationIndexFileURL, "country regulation index", "production");
    require(m_countryRegulationIndexFileURLDevelopment, "country regulation index", "development");
}
