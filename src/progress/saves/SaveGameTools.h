#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

class CloudSave;
class PropertyList;

// Weighs two saves against each other in gold rings: the local one is source 1, the server's copy source 2. It also has
// two aids for developers.
class SaveGameTools {
public:
    ENUMERATION(PropertyComparisonType, GoldRings, Prismors, Gems, HighScore, Multiplier, MissionsCompleted,
                CharactersUnlockedCommon, CharacterUpgradeValue, CharacterCardsCommon, CharacterCardsRare,
                CharacterCardsEpic, CharacterCardsLegendary, BoosterSpringBonus, BoosterEnemyComboBonus,
                BoosterRingStreakBonus, BoosterScoreMultiplier, BoosterGoldenEnemy, PowerUpFreeRevive,
                PowerUpDoubleRing, CharactersUnlockedRare, CharactersUnlockedEpic, CharactersUnlockedLegendary, Runs,
                Happiness)
    ENUMERATION(RecommendedSource, Source1, Source2, None)

    // Something of which one side has more.
    struct PropertyComparison {
        PropertyComparisonType comparisonType;
        std::int64_t difference, goldRingValue;
    };
    struct PropertyStoreComparison {
        bool RecommendsLocal() const { return recommendedSource != RecommendedSource::Source2; }

        std::vector<PropertyComparison> benefitsSource1, benefitsSource2;
        RecommendedSource recommendedSource = RecommendedSource::None; // the richer side; on a tie the first
        // On a tie, and if the other has nothing of value to lose; but never if the other has run or built more.
        bool autoResolveRecommendedSource = false;
    };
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
