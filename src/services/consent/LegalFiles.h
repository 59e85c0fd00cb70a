#pragma once
#include "core/Engine.h"

// The three small files that carry the legal rules, and their cache. The fields' names are the files' keys.

struct ComplianceVersionAPI {
    int L = 0; // of the terms and the privacy policy
    int C = 0; // of the country index
    int A = 0; // of the age gate

    DESCRIBE(ComplianceVersionAPI, void, L, C, A)
};

struct ComplianceCountryRegulationIndexAPI {
    struct Country {
        bool operator==(const Country&) const = default;

        std::string id;
        int age = 0; // below it a player is under age
        std::string type;
        int overAge = -1; // from it he is of age; -1 where there is no band between the two

        DESCRIBE(Country, void, id, age, type, overAge)
    };
    std::vector<Country> countries;

    DESCRIBE(ComplianceCountryRegulationIndexAPI, void, countries)
};

// The addresses of the privacy policy and the terms of use.
struct ComplianceLegalDocumentsAPI {
    std::string PP, TOU;

    DESCRIBE(ComplianceLegalDocumentsAPI, void, PP, TOU)
};

struct ComplianceCacheAPI {
    ComplianceVersionAPI m_versionData;
    ComplianceCountryRegulationIndexAPI m_countryIndex;

    DESCRIBE(ComplianceCacheAPI, void, m_versionData, m_countryIndex)
};

// Each gives none for a text that is not a whole file of its kind: a version of 0 would take everybody's consent away,
// and an index without countries everybody's rules.
namespace LegalFiles {

enum class AgeGateVersion : bool { Optional, Required };

std::optional<ComplianceVersionAPI> ReadVersion(std::string_view json, AgeGateVersion ageGate);
std::optional<ComplianceCountryRegulationIndexAPI> ReadCountryIndex(std::string_view json);
std::optional<ComplianceCacheAPI> ReadCache(std::string_view json, AgeGateVersion ageGate);
// An address that is not one of the web reads as empty.
std::optional<ComplianceLegalDocumentsAPI> ReadDocuments(std::string_view json);

}
