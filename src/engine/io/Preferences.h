#pragma once
#include "engine/base/Result.h"
#include <map>
#include <string>
#include <string_view>
#include <variant>

// Small values by key that outlast the program, in one file of the data folder, apart from the game's saves. What was
// not saved is written on quit. A key holds an integer or a text; asked for as the other, it gives the fallback.
namespace engine::Preferences {

bool Has(std::string_view key);
int GetInt(std::string_view key, int fallback = 0);
std::string GetText(std::string_view key, std::string_view fallback = {});
void SetInt(std::string_view key, int value);
void SetText(std::string_view key, std::string_view value);
void Delete(std::string_view key);
void DeleteAll();
Result<> Save();

// The file's contents.
using Values = std::map<std::string, std::variant<int, std::string>, std::less<>>;
std::string Encode(const Values& values);
Result<Values> Decode(std::string_view bytes);

}
