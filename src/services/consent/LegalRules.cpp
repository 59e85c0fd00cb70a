/*
 * Holds the legal rules in memory and in a cache file. Construction fills m_cacheData from the
 * cache, or else from the packaged JSON, and then picks the entry of the current country.
 * CheckForUpdates downloads the version file, and fetches the country index only if its version
 * number differs. m_currentCountry is a copy, so it has to be looked up again when the country
 * code or the index changes.
 */
#include "services/consent/LegalRules.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/HttpRequest.h"
#include "engine/io/Paths.h"

namespace {

void Require(std::string_view source, std::string_view name) {
    if (source.empty()) throw std::invalid_argument(fmt::format("{} is null or empty.", name));
}

}

RoutineOf<std::string> FetchLegalFile(std::string address, int timeoutSeconds) {
    const HttpRequest request =
        HttpRequest::Get(std::move(address), {.timeoutSeconds = timeoutSeconds, .maxBytes = LegalRules::LargestFile});
    co_await request;
    co_return request.Response().Failed() ? "" : std::string(request.Response().Text());
}

LegalRules::LegalRules(Sources sources, LegalFiles::AgeGateVersion ageGate)
    : m_sources(std::move(sources)), m_ageGate(ageGate) {
    // m_isoCountryCode is not required: if no entry matches it, FindCountry returns
    // DefaultCountry.
    Require(m_sources.m_countryRegulationIndexFileURL, "m_countryRegulationIndexFileURL");
    Require(m_sources.m_packageCountryRegulationIndexJSON, "m_packageCountryRegulationIndexJSON");
    Require(m_sources.m_packagedVersionJSON, "m_packagedVersionJSON");
    Require(m_sources.m_versionFileURL, "m_versionFileURL");
    Require(m_sources.m_cacheFileName, "m_cacheFilePath");

    // A cache file that can't be read counts as an empty text. ReadPackage runs only if there is
    // no usable cache, so bad packaged JSON throws only then.
    const auto cached = LegalFiles::ReadCache(Files::ReadText(GetSaveFilePath()).value_or(""), m_ageGate);
    m_cacheData = cached ? *cached : ReadPackage();
    if (!cached) SaveCache();
    m_currentCountry = FindCountry(CountryCode(), m_cacheData.m_countryIndex.countries);
}

ComplianceCacheAPI LegalRules::ReadPackage() const {
    const auto version = LegalFiles::ReadVersion(m_sources.m_packagedVersionJSON, m_ageGate);
    if (!version) throw std::invalid_argument("String passed into m_packagedVersionJSON must be valid JSON");
    const auto index = LegalFiles::ReadCountryIndex(m_sources.m_packageCountryRegulationIndexJSON);
    if (!index)
        throw std::invalid_argument("String passed into m_packageCountryRegulationIndexJSON must be valid JSON");
    return {*version, *index};
}

LegalRules::Country LegalRules::FindCountry(std::string_view isoCountryCode, std::span<const Country> countries) {
    // The first match wins, and "de" finds "DE". The result is a copy, so it stays valid when the
    // index is replaced.
    const auto found =
        std::ranges::find_if(countries, [&](const Country& it) { return EqualIgnoringCase(it.id, isoCountryCode); });
    return found == countries.end() ? DefaultCountry() : *found;
}

void LegalRules::SetCountryCode(std::string isoCountryCode) {
    m_sources.m_isoCountryCode = std::move(isoCountryCode);
    m_currentCountry = FindCountry(CountryCode(), m_cacheData.m_countryIndex.countries);
}

bool LegalRules::CurrentCountryHasReceivedUpdate(const ComplianceCountryRegulationIndexAPI& newCountryIndex) const {
    return FindCountry(CountryCode(), newCountryIndex.countries) != m_currentCountry;
}

RoutineOf<bool> LegalRules::CheckForUpdates() {
    // Runs at every exit, so an early co_return ends in UpdateFailed unless UpToDate was set
    // before.
    const Finally ended([this] {
        if (m_state == UpdateState::CheckingForUpdates) m_state = UpdateState::UpdateFailed;
    });
    const std::string file = co_await FetchLegalFile(m_sources.m_versionFileURL, VersionTimeout);
    const auto newest = LegalFiles::ReadVersion(file, m_ageGate);
    if (!newest) co_return false;

    ComplianceVersionAPI& cached = m_cacheData.m_versionData;
    // Compared before cached.L is overwritten, because `cached` refers to the stored data. If only
    // A differs, for example 2 and 4, the file is saved but the result is false.
    const bool hasNewTexts = newest->L != cached.L;
    if (hasNewTexts || newest->A != cached.A) {
        cached.L = newest->L;
        cached.A = newest->A;
        SaveCache();
    }
    // C is stored only together with its index, so after a failed download the next check tries
    // again. The download stands to the left of || because it must also run when hasNewTexts is
    // true.
    if (newest->C != cached.C) co_return co_await StartCountryRegulationIndexFileDownload(newest->C) || hasNewTexts;
    m_state = UpdateState::UpToDate;
    co_return hasNewTexts;
}

RoutineOf<bool> LegalRules::StartCountryRegulationIndexFileDownload(int clientRegulationIndexVersion) {
    const std::string file = co_await FetchLegalFile(m_sources.m_countryRegulationIndexFileURL, CountryTimeout);
    const auto index = LegalFiles::ReadCountryIndex(file);
    if (!index) co_return false;

    // Must come before m_currentCountry is replaced, since the new entry is compared with the old
    // one.
    const bool updated = CurrentCountryHasReceivedUpdate(*index);
    m_cacheData.m_versionData.C = clientRegulationIndexVersion;
    m_cacheData.m_countryIndex = *index;
    SaveCache();
    m_currentCountry = FindCountry(CountryCode(), index->countries);
    m_state = UpdateState::UpToDate;
    co_return updated;
}

std::string LegalRules::GetSaveFilePath() const { return Paths::Join(Folders::Data(), m_sources.m_cacheFileName); }

// A failed write is harmless: the next start downloads the rules again.
void LegalRules::SaveCache() const {
    if (const Result<> saved = Files::Write(GetSaveFilePath(), JSONRecord::Write(m_cacheData)); !saved)
        QVOutput::LogWarning(saved.error());
}

// The rules in memory stay, and a later SaveCache writes the file again.
void LegalRules::ClearCache() const { (void)Files::Delete(GetSaveFilePath()); }
