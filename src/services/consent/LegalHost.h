#pragma once
#include <string_view>

// Simulates the server that reports changes of the legal texts and of the countries' age limits. Always reports that
// nothing has changed. Tests can replace an answer with AnswerLocally.
namespace LegalHost {

inline constexpr std::string_view address = "https://legal.zoltvrisk.invalid/";
inline constexpr std::string_view versionFile = "https://legal.zoltvrisk.invalid/version.json",
                                  countryIndex = "https://legal.zoltvrisk.invalid/countries.json",
                                  documentsFile = "https://legal.zoltvrisk.invalid/documents.json";

void Open();

}
