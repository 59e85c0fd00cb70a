#pragma once
#include "common/messages/Enumerations.h"
#include "services/server/cloudsave/PropertyStoreComparison.h"

class CloudSave;
class PropertyList;

// Weighs two saves against each other in gold rings: the local one is source 1, the server's copy source 2. It also has
// two aids for developers.
class SaveGameTools {
public:
    using PropertyComparisonType = PropertyStoreComparison::PropertyComparisonType;
    // A property's text by its name; empty if there is none.
    using RetrieveProperty = std::function<std::string(std::string_view name)>;

    static PropertyStoreComparison CompareActiveVsCloudProperties(const CloudSave& cloud);
    static PropertyStoreComparison ComparePropertyStores(const RetrieveProperty& source1,
                                                         const RetrieveProperty& source2);
    static std::int64_t GetGoldRingValue(std::int64_t value, PropertyComparisonType type);
    static std::int64_t GetGoldRingValueForCharacterCards(std::int64_t count, CharacterCardRarity rarity);

    static void CopySaveGameToClipboard();
    static std::string PrintPropertiesToDevice(); // the loaded ones; nothing is logged
    static std::string DumpListToString(const PropertyList& properties);
};
