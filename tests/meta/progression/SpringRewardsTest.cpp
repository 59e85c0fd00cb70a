#include "meta/characters/CharacterCardSystem.h"
#include "meta/progression/RewardingGameTest.h"
#include "meta/progression/rewards/SpringRewardSystem.h"
#include "online/liveevents/EventManager.h"
#include "online/platform/ServiceCalls.h"

namespace {

using Quantity = EventEffectSpringRewards::RewardQuantityType;

class SpringRewardsTest : public RewardingGameTest {
protected:
    static SpringRewardSystem& Springs() { return SpringRewardSystem::Instance(); }
    static EventEffectSpringRewards& StartEvent() {
        auto event = std::make_unique<Event>("springs");
        auto& effect = event->AddEffect<EventEffectSpringRewards>();
        effect.defaultRaritySettings[CharacterCardRarity::Common] = 1;
        EventManager::AddEvent(std::move(event));
        return effect;
    }
    static void OfferOnly(EventEffectSpringRewards& effect, ResourceName resource, Quantity type, int amount,
                          int step) {
        for (auto& [name, weight] : effect.resourceWeightingSettings) weight = name == resource;
        effect.resourceQuantitySettings[type] = {{amount, amount}};
        effect.resourceRoundingSettings[type] = step;
    }
};

TEST_F(SpringRewardsTest, AnAmountIsRoundedToItsStep) {
    EXPECT_FALSE(Springs().SpringRewardsEnabled());
    EventEffectSpringRewards& effect = StartEvent();
    const struct {
        int drawn, step, paid;
    } cases[] = {{38, 5, 40}, {37, 5, 35}, {35, 10, 40}, {34, 10, 30}, {7, 1, 7}, {7, 0, 0}};
    for (const auto& [drawn, step, paid] : cases) {
        OfferOnly(effect, ResourceName::Gems, Quantity::Gem, drawn, step);
        EXPECT_EQ(Springs().GenerateNextReward()->quantity, paid) << drawn << " by " << step;
    }
    effect.resourceRoundingSettings[Quantity::Gem] = 1;
    effect.resourceQuantitySettings[Quantity::Gem].clear();
    EXPECT_EQ(Springs().GenerateNextReward()->quantity, 0);
}

TEST_F(SpringRewardsTest, EachIsPaidOnceAndTheRunsEndReportsTheTotals) {
    EventEffectSpringRewards& effect = StartEvent();
    const auto win = [] {
        const auto reward = Springs().GenerateNextReward();
        Springs().AwardGeneratedReward();
        Springs().AwardGeneratedReward();
        return reward.value();
    };
    OfferOnly(effect, ResourceName::GoldRings, Quantity::Ring, 40, 1);
    win();
    win();
    OfferOnly(effect, ResourceName::Card, Quantity::CardCommon, 3, 1);
    const std::string character = win().cardCharacter;
    EXPECT_EQ(Rings(), 80);
    EXPECT_EQ(ProcessManager::GetSystem<CharacterCardSystem>()->GetNumberOfCardsInPlayerInventory(character), 3);

    ServiceCalls::Record({"mark", {}});
    EventDispatch::GenerateEvent("RunCancelled");
    std::vector<std::string> totals;
    for (const ServiceCalls::Call& call : ServiceCalls::Recorded()) {
        if (call.name == "mark") totals.clear();
        if (call.name == "ResourceGivenEvent") totals.push_back(call.fields[0].second + " " + call.fields[5].second);
    }
    EXPECT_EQ(totals, (std::vector<std::string>{"GoldRings 80", "Card 3"}));
}

}
