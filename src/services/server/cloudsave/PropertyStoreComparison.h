#pragma once
#include "common/localisation/Strings.h"
#include "core/Engine.h"

// Which of two saves wins: the local one is source 1, the server's copy source 2. One wins in silence only if the other
// has earned nothing that it lacks. Else the player chooses, and sees what each has more of.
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
        Strings name; // for the player
        std::int64_t difference, goldRingValue;
    };

    // Fills in the last two fields.
    void Recommend();
    bool RecommendsLocal() const { return recommendedSource != RecommendedSource::Source2; }

    std::vector<PropertyComparison> benefitsSource1, benefitsSource2;
    // Whether it has earned something that the other lacks. A benefit may also be what the other has only spent.
    bool hasOwnSource1 = false, hasOwnSource2 = false;

    RecommendedSource recommendedSource = RecommendedSource::None;
    bool autoResolveRecommendedSource = false;
};
