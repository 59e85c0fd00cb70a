#pragma once
#include "core/Engine.h"

// Content of a JSON file with the latest versions of the legal texts and rules. The fields have the names of the JSON
// keys.
struct ComplianceVersionAPI {
    int L = 0; // version number of the terms of use and the privacy policy
    int C = 0; // version number of the list of countries and their age limits
    int A = 0; // version number of the age gate (the question for the player's age)

    DESCRIBE(ComplianceVersionAPI, void, L, C, A)
};

struct ComplianceCountryRegulationIndexAPI {
    struct Country {
        bool operator==(const Country&) const = default;

        std::string id;
        int age = 0; // players below this age are under age
        std::string type;
        int overAge = -1; // players of this age or older are adults; if -1, the field `age` is the limit

        DESCRIBE(Country, void, id, age, type, overAge)
    };
    std::vector<Country> countries;

    DESCRIBE(ComplianceCountryRegulationIndexAPI, void, countries)
};

// Web addresses of the privacy policy (PP) and the terms of use (TOU).
struct ComplianceLegalDocumentsAPI {
    std::string PP, TOU;

    DESCRIBE(ComplianceLegalDocumentsAPI, void, PP, TOU)
};

struct ComplianceCacheAPI {
    ComplianceVersionAPI m_versionData;
    ComplianceCountryRegulationIndexAPI m_countryIndex;

    DESCRIBE(ComplianceCacheAPI, void, m_versionData, m_countryIndex)
};

// Reads the JSON files about the legal texts and the countries' rules. Rejects a file without a version: it would look
// like new legal texts, and cancel every player's consent.
namespace LegalFiles {

enum class AgeGateVersion : bool { Optional, Required };

std::optional<ComplianceVersionAPI> ReadVersion(std::string_view json, AgeGateVersion ageGate);
std::optional<ComplianceCountryRegulationIndexAPI> ReadCountryIndex(std::string_view json);
std::optional<ComplianceCacheAPI> ReadCache(std::string_view json, AgeGateVersion ageGate);
// Reads the web addresses of the privacy policy and the terms of use. An address that doesn't begin with http or https
// is replaced by an empty text.
std::optional<ComplianceLegalDocumentsAPI> ReadDocuments(std::string_view json);

}
