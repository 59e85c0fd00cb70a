#pragma once
#include "core/Engine.h"

// What each of two saves has more of, and which one is worth more: the local one is source 1, the server's copy
// source 2.
struct PropertyStoreComparison {
    ENUMERATION(PropertyComparisonType, GoldRings, Prismors, Gems, HighScore, Multiplier, MissionsCompleted,
                CharactersUnlockedCommon, CharacterUpgradeValue, CharacterCardsCommon, CharacterCardsRare,
                CharacterCardsEpic, CharacterCardsLegendary, BoosterSpringBonus, BoosterEnemyComboBonus,
                BoosterRingStreakBonus, BoosterScoreMultiplier, BoosterGoldenEnemy, PowerUpFreeRevive,
                PowerUpDoubleRing, CharactersUnlockedRare, CharactersUnlockedEpic, CharactersUnlockedLegendary, Runs,
                Happiness)
    ENUMERATION(RecommendedSource, Source1, Source2, None)

    struct PropertyComparison {
        PropertyComparisonType comparisonType;
        std::int64_t difference, goldRingValue;
    };

    bool RecommendsLocal() const { return recommendedSource != RecommendedSource::Source2; }

    std::vector<PropertyComparison> benefitsSource1, benefitsSource2;
    // The side that lacks nothing; if each has more of something the richer one, and on a tie the first.
    RecommendedSource recommendedSource = RecommendedSource::None;
    bool autoResolveRecommendedSource = false; // nothing is lost with the other
};
