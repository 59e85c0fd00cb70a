#pragma once
#include "services/adverts/AdTypes.h"
#include <algorithm>

namespace Quovell {
class Version;
}

namespace Quovell::Advertisement {

// The id of a network's ad unit, and the type of advert that this unit delivers.
template <class Kind> struct TypeAdUnitID {
    Kind type{};
    std::string adUnitID;
};

namespace Utility {

void Log(std::string_view message); // written only if the log category for adverts is on
void LogError(std::string_view message);
void LogError(std::string_view prefix, std::string_view message);
std::string LogPrefix(AdProviderType provider); // returns the provider's name in brackets, such as "[Stub]"
std::string PlatformName(int platform);

// Splits the text. Returns nothing unless there are exactly `expectedCount` values, which may be empty.
std::optional<std::vector<std::string>> TryGetValues(std::string_view text, std::size_t expectedCount, char separator);

struct BannerSize {
    int width = 0, height = 0; // in density-independent units, not in pixels
};
std::optional<BannerSize> TryGetBannerSize(std::string_view prefix, BannerType type);

template <class T> void AddOnce(std::vector<T>& list, T item) {
    if (std::ranges::find(list, item) == list.end()) list.push_back(item);
}

// Returns the advert types of all given ad units, each type once.
template <class Kind>
std::vector<Kind> GetAdTypes(const std::vector<TypeAdUnitID<Kind>>& units,
                             const std::vector<TypeAdUnitID<Kind>>& restrictedUnits) {
    std::vector<Kind> types;
    for (const auto* list : {&units, &restrictedUnits})
        for (const TypeAdUnitID<Kind>& unit : *list) AddOnce(types, unit.type);
    return types;
}

bool ContainsCaseInsensitive(std::string_view text, std::string_view phrase);
// Removes the last number of an adapter's version, which gives the version of the network's SDK: 4.2.1.0 becomes
// "4.2.1".
std::string AdapterToSDKVersion(const Version& version);

}

}
