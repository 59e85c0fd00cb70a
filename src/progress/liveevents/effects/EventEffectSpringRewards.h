#pragma once
#include "progress/liveevents/EventEffect.h"
#include "progress/liveevents/effects/EventCardWeights.h"

namespace ZoltVrisk::Server {

// Has each good swipe of a spring's dance pay something. The SpringRewardSystem draws from its tables.
class EventEffectSpringRewards : public NetworkEventEffect<GameServerAPI::EventEffectSpringRewards> {
public:
    ENUMERATION(RewardQuantityType, None, Korvex, Ring, Gem, CardCommon, CardRare, CardEpic, CardLegendary)
    struct Amounts {
        int rounding = 0;                                   // the step to which a draw is rounded
        std::vector<GameServerAPI::AwardQuantities> ranges; // by difficulty
    };
    using Weights = std::array<std::pair<ResourceName, int>, 4>;

    static RewardQuantityType GetRewardQuantityType(ResourceName resource); // none for cards
    static RewardQuantityType GetCardRewardQuantityType(CharacterCardRarity rarity);

    Weights ResourceWeightingSettings() const; // in the order in which a draw walks them
    std::int64_t TotalRewardWeighting() const;
    const Amounts& AmountsOf(RewardQuantityType type) const { return m_amounts.at(std::size_t(type)); }
    const EventCardWeights& CardWeights() const { return m_cardWeights; }

private:
    void OnEffectUpdated(EffectUpdateType type) override;

    std::array<Amounts, 8> m_amounts; // by type
    EventCardWeights m_cardWeights;
};

}

using ZoltVrisk::Server::EventEffectSpringRewards;
