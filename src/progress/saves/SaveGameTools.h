#pragma once
#include "common/messages/Enumerations.h"
#include "services/server/cloudsave/PropertyStoreComparison.h"

class CloudSave;
class PropertyList;

// Compares two saves by the table of SavedProgress and values the differences in gold rings: the local save is source
// 1, the server's copy source 2. It also has two aids for developers.
class SaveGameTools {
public:
    using PropertyComparisonType = PropertyStoreComparison::PropertyComparisonType;

    static PropertyStoreComparison CompareActiveVsCloudProperties(const CloudSave& cloud);
    static PropertyStoreComparison ComparePropertyStores(const PropertyList& source1, const PropertyList& source2);
    static std::int64_t GetGoldRingValue(std::int64_t value, PropertyComparisonType type);
    static std::int64_t GetGoldRingValueForCharacterCards(std::int64_t count, CharacterCardRarity rarity);

    static void CopySaveGameToClipboard();
    static std::string PrintPropertiesToDevice(); // the loaded ones; nothing is logged
    static std::string DumpListToString(const PropertyList& properties);
};
