#pragma once
#include "core/Engine.h"

// Result of comparing two saves: source 1 is the local save, source 2 the server's save.
struct PropertyStoreComparison {
    ENUMERATION(PropertyComparisonType, GoldRings, Prismors, Gems, HighScore, Multiplier, MissionsCompleted,
                CharactersUnlockedCommon, CharacterUpgradeValue, CharacterCardsCommon, CharacterCardsRare,
                CharacterCardsEpic, CharacterCardsLegendary, BoosterSpringBonus, BoosterEnemyComboBonus,
                BoosterRingStreakBonus, BoosterScoreMultiplier, BoosterGoldenEnemy, PowerUpFreeRevive,
                PowerUpDoubleRing, CharactersUnlockedRare, CharactersUnlockedEpic, CharactersUnlockedLegendary)
    ENUMERATION(RecommendedSource, Source1, Source2, None)

    struct PropertyComparison {
        PropertyComparisonType comparisonType;
        std::int64_t difference, goldRingValue;
    };

    bool RecommendsLocal() const { return recommendedSource != RecommendedSource::Source2; }

    std::vector<PropertyComparison> benefitsSource1, benefitsSource2;
    RecommendedSource recommendedSource = RecommendedSource::None; // the save that is worth more in gold rings
    // True if the other save has nothing that is worth gold rings, or if both are worth the same.
    bool autoResolveRecommendedSource = false;
};
