#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "core/systems/MonoSingleton.h"
#include "services/server/cloudsave/PropertyStoreComparison.h"

class CloudSave;
class PropertyList;

// Compares two saves, and calculates what the differences are worth in gold rings. Source 1 is this device's save,
// source 2 the server's copy. Lives in the game scene.
class SaveGameTools : public MonoSingleton<SaveGameTools> {
public:
    using PropertyComparisonType = PropertyStoreComparison::PropertyComparisonType;

    static PropertyStoreComparison CompareActiveVsCloudProperties(const CloudSave& cloud);
    static PropertyStoreComparison ComparePropertyStores(const PropertyList& source1, const PropertyList& source2);
    static std::int64_t GetGoldRingValue(std::int64_t value, PropertyComparisonType type);
    static std::int64_t GetGoldRingValueForCharacterCards(std::int64_t count, CharacterCardRarity rarity);

    static void CopySaveGameToClipboard();
    static std::string PrintPropertiesToDevice(); // only returns the loaded properties as text
    static std::string DumpListToString(const PropertyList& properties);

private:
    DESCRIBE(SaveGameTools, MonoSingleton<SaveGameTools>)
};
