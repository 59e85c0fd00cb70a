#include "progress/liveevents/effects/EventEffectSpringRewards.h"
#include "progress/liveevents/EffectLoader.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectSpringRewards);

namespace {

using QuantityType = EventEffectSpringRewards::RewardQuantityType;
using Amounts = EventEffectSpringRewards::Amounts;

Amounts MakeAmounts(int rounding, const RequiredList<GameServerAPI::AwardQuantities>& ranges) {
    Amounts amounts{rounding};
    // Don't skip an absent range: the index in `amounts.ranges` is the difficulty.
    for (const auto& range : ranges) amounts.ranges.push_back(range.value_or(GameServerAPI::AwardQuantities()));
    return amounts;
}

}

void EventEffectSpringRewards::OnEffectUpdated(EffectUpdateType type) {
    if (type == EffectUpdateType::AboutToBeDestroyed) return;
    const Message& message = EffectNetworkData();
    m_cardWeights = EventCardWeights::From(message);
    m_amounts = {Amounts(),
                 MakeAmounts(message.korvexAwardRounding, message.korvexAwardQuantities),
                 MakeAmounts(message.ringAwardRounding, message.ringAwardQuantities),
                 MakeAmounts(message.gemAwardRounding, message.gemAwardQuantities),
                 MakeAmounts(message.commonCardAwardRounding, message.commonCardAwardQuantities),
                 MakeAmounts(message.rareCardAwardRounding, message.rareCardAwardQuantities),
                 MakeAmounts(message.epicCardAwardRounding, message.epicCardAwardQuantities),
                 MakeAmounts(message.legendaryCardAwardRounding, message.legendaryCardAwardQuantities)};
}

EventEffectSpringRewards::Weights EventEffectSpringRewards::ResourceWeightingSettings() const {
    const Message& message = EffectNetworkData();
    return {{{ResourceName::Prismors, message.korvexAwardWeighting},
             {ResourceName::GoldRings, message.ringAwardWeighting},
             {ResourceName::Gems, message.gemAwardWeighting},
             {ResourceName::Card, message.cardAwardWeighting}}};
}

std::int64_t EventEffectSpringRewards::TotalRewardWeighting() const {
    std::int64_t total = 0;
    for (const auto& [resource, weight] : ResourceWeightingSettings()) total += weight;
    return total;
}

QuantityType EventEffectSpringRewards::GetRewardQuantityType(ResourceName resource) {
    switch (resource) {
    case ResourceName::Prismors: return QuantityType::Korvex;
    case ResourceName::GoldRings: return QuantityType::Ring;
    case ResourceName::Gems: return QuantityType::Gem;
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
    return QuantityType::None;
}

}
