#pragma once
#include "services/adverts/AdTypes.h"
#include <algorithm>

namespace Quovell {
class Version;
}

namespace Quovell::Advertisement {

// Names the network's unit for one type of advert.
template <class Kind> struct TypeAdUnitID {
    Kind type{};
    std::string adUnitID;
};

namespace Utility {

void Log(std::string_view message); // for developers who have switched the category on
void LogError(std::string_view message);
void LogError(std::string_view prefix, std::string_view message);
std::string LogPrefix(AdProviderType provider); // "[Stub]"
std::string PlatformName(int platform);

// None unless there are exactly that many; empty ones count.
std::optional<std::vector<std::string>> TryGetValues(std::string_view text, std::size_t expectedCount, char separator);

struct BannerSize {
    int width = 0, height = 0; // in the device's own units
};
std::optional<BannerSize> TryGetBannerSize(std::string_view prefix, BannerType type);

template <class T> void AddOnce(std::vector<T>& list, T item) {
    if (std::ranges::find(list, item) == list.end()) list.push_back(item);
}

// Each type that has a unit in either list, in the order in which they are met.
template <class Kind>
std::vector<Kind> GetAdTypes(const std::vector<TypeAdUnitID<Kind>>& units,
                             const std::vector<TypeAdUnitID<Kind>>& restrictedUnits) {
    std::vector<Kind> types;
    for (const auto* list : {&units, &restrictedUnits})
        for (const TypeAdUnitID<Kind>& unit : *list) AddOnce(types, unit.type);
    return types;
}

bool ContainsCaseInsensitive(std::string_view text, std::string_view phrase);
// An adapter's version is that of its network's SDK with one more number: 4.2.1.0 gives "4.2.1".
std::string AdapterToSDKVersion(const Version& version);

}

}
