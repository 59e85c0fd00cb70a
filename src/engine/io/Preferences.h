#pragma once
#include "engine/base/Result.h"
#include <map>
#include <string>
#include <string_view>
#include <variant>

// Integers and texts that are kept when the program ends, in a file apart from the game's saves. Quitting saves all
// changes.
namespace engine::Preferences {

bool Has(std::string_view key);
// Returns the fallback if the key is missing or its value is a text.
int GetInt(std::string_view key, int fallback = 0);
// Returns the fallback if the key is missing or its value is an integer.
std::string GetText(std::string_view key, std::string_view fallback = {});
void SetInt(std::string_view key, int value);
void SetText(std::string_view key, std::string_view value);
void Delete(std::string_view key);
void DeleteAll();
Result<> Save();

// All preferences, as the file contains them.
using Values = std::map<std::string, std::variant<int, std::string>, std::less<>>;
std::string Encode(const Values& values);
Result<Values> Decode(std::string_view bytes);

}
