/*
 * Turns the settings asset into the InitialisationData of the ComplianceManager. It combines
 * addresses that depend on the build, JSON texts packaged with the game, the device's country and
 * the advert settings. Validate and ExtractVersion stand apart from this path: one reports blank
 * addresses, the other parses a version requirement.
 */
#include "services/consent/QVComplianceConfiguration.h"
#include "core/logging/QVOutput.h"
#include "core/platform/QVCore.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/text/Strings.h"
#include "services/platform/ServiceSettings.h"
#include <regex>

REGISTER_TYPE(QVComplianceConfiguration);

ComplianceManager::InitialisationData
QVComplianceConfiguration::CreateInitialisationData(std::string_view appVersion) const {
    const bool isDevelopment = QVDebug::IsDevelopmentBuild();
    ComplianceManager::InitialisationData data;
    data.m_cacheFileName = CacheFileName();
    // Both addresses depend on the same flag, because the version file holds the number of the
    // country index and the two files must belong together.
    data.m_versionFileURL = isDevelopment ? VersionFileURLDevelopment() : VersionFileURL();
    data.m_countryRegulationIndexFileURL =
        isDevelopment ? CountryRegulationIndexFileURLDevelopment() : CountryRegulationIndexFileURL();
    data.m_packagedVersionJSON = PackagedVersion();
    data.m_packageCountryRegulationIndexJSON = PackagedCountryIndex();
    data.m_isoCountryCode = QVCore::GetDeviceISO2CountryCode();
    data.m_appVersion = appVersion;
    data.m_appAimedAtChildren = AppAimedAtChildren();
    // Turn personalised adverts on for the simulated consent platform, which would otherwise never ask its questions.
    data.m_appUsesBehaviouralAds = AppUsesBehaviouralAds() || ServiceSettings::consentPlatform();
    data.m_useNativeCMP = UseNativeCmp() || ServiceSettings::consentPlatform();
    return data;
}

std::string QVComplianceConfiguration::ReadPackaged(std::string_view file) const {
    // With the default settings, the version file is loaded as "Legal/version", without a file
    // extension.
    const Ref<TextAsset> asset = Resources::Load<TextAsset>(fmt::format("{}/{}", LegalFolderInResources(), file));
    return asset ? std::string(asset->Text()) : "";
}

std::string QVComplianceConfiguration::ExtractVersion(const std::string& requirement) {
    std::smatch version;
    // Needs at least one dot between digits, so "10" gives an empty text. Only the first match
    // counts: "10.7.0 - 11.2" gives "10.7.0".
    return std::regex_search(requirement, version, std::regex(R"(\d+(\.\d+)+)")) ? version.str() : "";
}

void QVComplianceConfiguration::Validate() {
    const auto require = [](std::string_view address, std::string_view file, std::string_view build) {
        // Only logs, so one call can report all four addresses.
        if (IsBlank(address)) QVOutput::LogError("Must specify a valid {} file URL for {}.", file, build);
    };
    require(m_versionFileURL, "version", "production");
    require(m_versionFileURLDevelopment, "version", "development");
    require(m_countryRegulationIndexFileURL, "country regulation index", "production");
    require(m_countryRegulationIndexFileURLDevelopment, "country regulation index", "development");
}
