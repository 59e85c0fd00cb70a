#pragma once
#include <string_view>

// The legal host that is answered inside the program from its start. It serves the packaged files, so it never has
// anything new. A test gives another answer with AnswerLocally and one of these addresses.
namespace LegalHost {

inline constexpr std::string_view address = "https://legal.zoltvrisk.invalid/";
inline constexpr std::string_view versionFile = "https://legal.zoltvrisk.invalid/version.json",
                                  countryIndex = "https://legal.zoltvrisk.invalid/countries.json",
                                  documentsFile = "https://legal.zoltvrisk.invalid/documents.json";

void Open();

}
