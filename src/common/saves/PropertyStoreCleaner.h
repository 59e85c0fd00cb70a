#pragma once
#include <string_view>

// Removes what older versions of the game saved and nobody reads any more.
namespace PropertyStoreCleaner {

// Every save calls it; it does its work once for each build.
void CleanUnusedProperties();
bool IsPropertyDeprecated(std::string_view name);

}
