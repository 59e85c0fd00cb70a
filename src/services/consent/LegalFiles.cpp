/*
 * Turns JSON text into the structs for versions, countries and documents. The public functions
 * decode the text, and VersionIn and IndexIn check the parts; both accept a null object, so
 * undecodable text and a missing section are rejected in the same way. ReadDocuments is more
 * lenient: one unusable address leaves the other intact.
 */
#include "services/consent/LegalFiles.h"
#include "core/json/JSONSerializer.h"
#include "engine/io/Urls.h"

namespace {

using CountryIndex = ComplianceCountryRegulationIndexAPI;
using LegalFiles::AgeGateVersion;

// Example: a file with L = 3 and C = 2 but no A gives {3, 2, 0} if the age gate is Optional, and
// nothing if it is Required.
std::optional<ComplianceVersionAPI> VersionIn(const JSONHashtable* file, AgeGateVersion ageGate) {
    if (!file) return {};
    const auto legal = file->TryGetInt("L"), countries = file->TryGetInt("C"), gate = file->TryGetInt("A");
    if (!legal || !countries || (!gate && ageGate == AgeGateVersion::Required)) return {};
    return ComplianceVersionAPI{*legal, *countries, gate.value_or(0)};
}

// Returns nothing if any country in the file lacks its age limit. A missing limit would be read as 0, and children in
// that country would be treated as adults.
std::optional<CountryIndex> IndexIn(const JSONHashtable* file) {
    const JSONArray* list = file ? file->GetArray("countries") : nullptr;
    if (!list) return {};
    CountryIndex index;
    for (const JSONTree<>& element : *list) {
        const auto* country = dynamic_cast<const JSONHashtable*>(element.get());
        if (!country || country->GetString("id").empty() || !country->TryGetInt("age")) return {};
        // Only `id` and `age` are mandatory. Without "overAge" the field becomes -1, which makes
        // `age` the limit for adults too.
        index.countries.push_back({country->GetString("id"), country->GetInt("age"), country->GetString("type"),
                                   country->GetInt("overAge", -1)});
    }
    return index;
}

std::string WebAddressIn(const JSONHashtable& file, std::string_view key) {
    const std::string address = file.GetString(key);
    return Urls::IsWeb(address) ? address : "";
}

}

std::optional<ComplianceVersionAPI> LegalFiles::ReadVersion(std::string_view json, AgeGateVersion ageGate) {
    return VersionIn(JSONSerializer::DecodeObject(json).get(), ageGate);
}

std::optional<CountryIndex> LegalFiles::ReadCountryIndex(std::string_view json) {
    return IndexIn(JSONSerializer::DecodeObject(json).get());
}

std::optional<ComplianceCacheAPI> LegalFiles::ReadCache(std::string_view json, AgeGateVersion ageGate) {
    const JSONTree<JSONHashtable> file = JSONSerializer::DecodeObject(json);
    if (!file) return {};
    const auto version = VersionIn(file->GetObject("m_versionData"), ageGate);
    const auto index = IndexIn(file->GetObject("m_countryIndex"));
    // Rejects the cache as a whole, so that a valid version number never vouches for a list of
    // countries that could not be read.
    if (!version || !index) return {};
    return ComplianceCacheAPI{*version, *index};
}

std::optional<ComplianceLegalDocumentsAPI> LegalFiles::ReadDocuments(std::string_view json) {
    const JSONTree<JSONHashtable> file = JSONSerializer::DecodeObject(json);
    if (!file) return {};
    return ComplianceLegalDocumentsAPI{WebAddressIn(*file, "PP"), WebAddressIn(*file, "TOU")};
}
