#pragma once
#include "services/consent/LegalFiles.h"

// The legal rules of the player's country, and the versions of the legal texts. CheckForUpdates replaces them if the
// LegalHost has newer ones. Owned by the LegalModule.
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
        std::string m_isoCountryCode; // country of the device; may be empty
    };

    // Throws if `sources` is incomplete, or if neither the saved nor the packaged rules can be read.
    LegalRules(Sources sources, LegalFiles::AgeGateVersion ageGate);

    UpdateState State() const { return m_state; }
    const ComplianceVersionAPI& Versions() const { return m_cacheData.m_versionData; }
    const Country& CurrentCountry() const { return m_currentCountry; }
    const std::string& CountryCode() const { return m_sources.m_isoCountryCode; }
    void SetCountryCode(std::string isoCountryCode);

    // Downloads newer legal rules, if there are any. Returns true if the legal texts or the rules of the player's
    // country have changed.
    RoutineOf<bool> CheckForUpdates();

    // Used for countries that the country index does not list.
    static Country DefaultCountry() { return {"default", 13, "coppa", DefaultOverAge}; }
    static Country FindCountry(std::string_view isoCountryCode, std::span<const Country> countries);
    bool CurrentCountryHasReceivedUpdate(const ComplianceCountryRegulationIndexAPI& newCountryIndex) const;

    std::string GetSaveFilePath() const;
    // Deletes the stored legal rules. At its next start, the game uses the rules that are packaged with it.
    void ClearCache() const;

private:
    ComplianceCacheAPI ReadPackage() const;
    void SaveCache() const;
    RoutineOf<bool> StartCountryRegulationIndexFileDownload(int clientRegulationIndexVersion);

    Sources m_sources;
    const LegalFiles::AgeGateVersion m_ageGate;
    ComplianceCacheAPI m_cacheData;
    Country m_currentCountry;
    UpdateState m_state = UpdateState::CheckingForUpdates;
};

// Returns the content of a small file on the LegalHost, or an empty text after an error or a time-out.
RoutineOf<std::string> FetchLegalFile(std::string address, int timeoutSeconds);
