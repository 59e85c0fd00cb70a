#pragma once
#include "common/localisation/Strings.h"
#include "core/Engine.h"

// Result of comparing two saves: source 1 is the local save, source 2 the server's save. If each has earned something
// that the other lacks, the player must choose.
struct PropertyStoreComparison {
    ENUMERATION(PropertyComparisonType, GoldRings, Prismors, Gems, HighScore, Multiplier, MissionsCompleted,
                CharactersUnlockedCommon, CharacterUpgradeValue, CharacterCardsCommon, CharacterCardsRare,
                CharacterCardsEpic, CharacterCardsLegendary, BoosterSpringBonus, BoosterEnemyComboBonus,
                BoosterRingStreakBonus, BoosterScoreMultiplier, BoosterGoldenEnemy, PowerUpFreeRevive,
                PowerUpDoubleRing, CharactersUnlockedRare, CharactersUnlockedEpic, CharactersUnlockedLegendary, Runs,
                Happiness, Animals, Buildings, Records, Achievements, OtherPowerUps, Owed)
    ENUMERATION(RecommendedSource, Source1, Source2, None)

    struct PropertyComparison {
        PropertyComparisonType comparisonType;
        Strings name; // name that the player sees, such as "Gold rings"
        std::int64_t difference, goldRingValue;
    };

    // Decides which save to recommend, and whether the game can choose this save without asking the player.
    void Recommend();
    bool RecommendsLocal() const { return recommendedSource != RecommendedSource::Source2; }

    std::vector<PropertyComparison> benefitsSource1, benefitsSource2;
    // hasOwnSource1 is true if the player has earned something in the local save, but not in the server's save.
    // hasOwnSource2 is true in the reverse case.
    bool hasOwnSource1 = false, hasOwnSource2 = false;

    RecommendedSource recommendedSource = RecommendedSource::None;
    bool autoResolveRecommendedSource = false;
};
