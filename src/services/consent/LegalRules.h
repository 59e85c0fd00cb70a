#pragma once
#include "services/consent/LegalFiles.h"

// The rules of the device's country, and the versions of the legal texts. They come from the cache or else from the
// package, and are checked against the legal host once. The LegalModule owns them.
class LegalRules : public Tracked {
public:
    using Country = ComplianceCountryRegulationIndexAPI::Country;
    ENUMERATION(UpdateState, CheckingForUpdates, UpToDate, UpdateFailed)

    static constexpr int VersionTimeout = 4, CountryTimeout = 5; // seconds
    static constexpr int DefaultOverAge = -1;
    static constexpr std::int64_t LargestFile = 64 << 10;

    struct Sources {
        std::string m_cacheFileName;
        std::string m_versionFileURL, m_countryRegulationIndexFileURL;
        std::string m_packagedVersionJSON, m_packageCountryRegulationIndexJSON;
        std::string m_isoCountryCode; // of the device; may be empty
    };

    // Throws if a source is missing or a packaged file is broken: both are mistakes of the build.
    LegalRules(Sources sources, LegalFiles::AgeGateVersion ageGate);

    UpdateState State() const { return m_state; }
    // Not after a damaged cache, until the host has answered: the country may have been stricter than in the package.
    bool AreKnown() const { return Versions().C != unknownCountries; }
    const ComplianceVersionAPI& Versions() const { return m_cacheData.m_versionData; }
    const Country& CurrentCountry() const { return m_currentCountry; }
    const std::string& CountryCode() const { return m_sources.m_isoCountryCode; }
    void SetCountryCode(std::string isoCountryCode);

    // Whatever it answers, the check has ended. True if the texts or this country's rules have changed.
    RoutineOf<bool> CheckForUpdates();

    // For a country that the index does not list.
    static Country DefaultCountry() { return {"default", 13, "coppa", DefaultOverAge}; }
    static Country FindCountry(std::string_view isoCountryCode, std::span<const Country> countries);
    bool CurrentCountryHasReceivedUpdate(const ComplianceCountryRegulationIndexAPI& newCountryIndex) const;

    std::string GetSaveFilePath() const;
    void ClearCache() const; // the next start takes the packaged files

private:
    static constexpr int unknownCountries = -1; // differs from every version of the host

    ComplianceCacheAPI ReadPackage() const;
    void SaveCache() const;
    RoutineOf<bool> StartCountryRegulationIndexFileDownload(int clientRegulationIndexVersion);

    Sources m_sources;
    const LegalFiles::AgeGateVersion m_ageGate;
    ComplianceCacheAPI m_cacheData;
    Country m_currentCountry;
    UpdateState m_state = UpdateState::CheckingForUpdates;
};

// The body of a small file from the legal host; empty if none came in time.
RoutineOf<std::string> FetchLegalFile(std::string address, int timeoutSeconds);
