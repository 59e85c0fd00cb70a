#pragma once
#include "common/messages/ResourceName.h"
#include "progress/liveevents/EventEffect.h"
#include "progress/liveevents/effects/EventCardWeights.h"

namespace ZoltVrisk::Server {

// Gives a reward for each correct swipe during a spring jump. The SpringRewardSystem chooses the rewards at random,
// with the weights from this effect.
class EventEffectSpringRewards : public NetworkEventEffect<GameServerAPI::EventEffectSpringRewards> {
public:
    ENUMERATION(RewardQuantityType, None, Korvex, Ring, Gem, CardCommon, CardRare, CardEpic, CardLegendary)
    struct Amounts {
        int rounding = 0;                                   // amounts are rounded to multiples of this
        std::vector<GameServerAPI::AwardQuantities> ranges; // one for each difficulty
    };
    using Weights = std::array<std::pair<ResourceName, int>, 4>;

    // Returns None for cards, because the type for cards depends on their rarity.
    static RewardQuantityType GetRewardQuantityType(ResourceName resource);
    static RewardQuantityType GetCardRewardQuantityType(CharacterCardRarity rarity);

    Weights ResourceWeightingSettings() const; // weight of each kind of reward in the random choice
    std::int64_t TotalRewardWeighting() const;
    const Amounts& AmountsOf(RewardQuantityType type) const { return m_amounts.at(std::size_t(type)); }
    const EventCardWeights& CardWeights() const { return m_cardWeights; }

private:
    void OnEffectUpdated(EffectUpdateType type) override;

    std::array<Amounts, 8> m_amounts; // indexed by RewardQuantityType
    EventCardWeights m_cardWeights;
};

}

using ZoltVrisk::Server::EventEffectSpringRewards;
