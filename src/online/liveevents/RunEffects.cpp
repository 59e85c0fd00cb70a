/*
 * Sorts spring rewards into the kinds under which their quantities and rounding are looked up, and
 * adds up the weights of the resources. Cards take a second path, since their kind depends on
 * rarity.
 */
#include "online/liveevents/RunEffects.h"

using QuantityType = EventEffectSpringRewards::RewardQuantityType;

QuantityType EventEffectSpringRewards::GetRewardQuantityType(ResourceName resource) {
    switch (resource) {
    case ResourceName::Prismors: return QuantityType::Korvex;
    case ResourceName::GoldRings: return QuantityType::Ring;
    case ResourceName::Gems: return QuantityType::Gem;
    // ResourceName::Card also ends here; its kind comes from GetCardRewardQuantityType.
    default: return QuantityType::None;
    }
}

QuantityType EventEffectSpringRewards::GetCardRewardQuantityType(CharacterCardRarity rarity) {
    switch (rarity) {
    case CharacterCardRarity::Common: return QuantityType::CardCommon;
    case CharacterCardRarity::Rare: return QuantityType::CardRare;
    case CharacterCardRarity::Epic: return QuantityType::CardEpic;
    case CharacterCardRarity::Legendary: return QuantityType::CardLegendary;
    }
    // Reached only by a value outside the four rarities above.
    return QuantityType::None;
}

// Weights of 50, 30, 15 and 5 give 100. With the default settings each weight is 0 and so is the
// total, which a caller must expect before drawing a number below it.
int EventEffectSpringRewards::TotalRewardWeighting() const {
    int total = 0;
    for (const auto& [resource, weight] : resourceWeightingSettings) total += weight;
    return total;
}
