/*
 * Checks spring rewards that are made and paid in two separate calls: one generates the next
 * reward, the other awards it. A live event must supply the offer first, and the end of the run
 * reports the totals for each resource.
 */
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/rewards/RewardingGameTest.h"
#include "run/statistics/SpringRewardSystem.h"
#include "support/LiveEvents.h"
#include "support/Reports.h"

namespace {

using Offer = GameServerAPI::EventEffectSpringRewards;
using GameServerAPI::AwardQuantities;

class SpringRewardsTest : public RewardingGameTest {
protected:
    static SpringRewardSystem& Springs() { return SpringRewardSystem::Instance(); }
    // All resources have the same amounts.
    static void OfferOnly(int Offer::* weighting, RequiredList<AwardQuantities> amounts, int step) {
        Offer offer{.uniqueId = "springs", .defaultRaritySettings = {{{CharacterCardRarity::Common, 1}}}};
        // Only the selected weighting is set, so the draw has one kind of reward to choose from.
        offer.*weighting = 1;
        offer.ringAwardQuantities = offer.gemAwardQuantities = offer.commonCardAwardQuantities = amounts;
        offer.ringAwardRounding = offer.gemAwardRounding = offer.commonCardAwardRounding = step;
        StartEvent({"springs", {offer}});
    }
};

TEST_F(SpringRewardsTest, AnAmountIsRoundedToItsStep) {
    EXPECT_FALSE(Springs().SpringRewardsEnabled());
    // The amount goes to the nearest multiple of the step, halves upwards: 37 by 5 gives 35, and
    // 35 by 10 gives 40. A step of zero pays nothing.
    const struct {
        int drawn, step, paid;
    } cases[] = {{38, 5, 40}, {37, 5, 35}, {35, 10, 40}, {34, 10, 30}, {7, 1, 7}, {7, 0, 0}};
    for (const auto& [drawn, step, paid] : cases) {
        // Each new event takes the place of the last. Equal bounds fix the drawn amount.
        OfferOnly(&Offer::gemAwardWeighting, {AwardQuantities{drawn, drawn}}, step);
        EXPECT_EQ(Springs().GenerateNextReward()->quantity, paid) << drawn << " by " << step;
    }
    OfferOnly(&Offer::gemAwardWeighting, {}, 1);
    // Without amounts there is still a reward, but its quantity is zero.
    EXPECT_EQ(Springs().GenerateNextReward()->quantity, 0);
}

TEST_F(SpringRewardsTest, EachIsPaidOnceAndTheRunsEndReportsTheTotals) {
    // The second award must pay nothing, as the generated reward is used up by the first. Two wins
    // of 40 therefore make 80 rings, not 160.
    const auto win = [] {
        const auto reward = Springs().GenerateNextReward();
        Springs().AwardGeneratedReward();
        Springs().AwardGeneratedReward();
        return reward.value();
    };
    OfferOnly(&Offer::ringAwardWeighting, {AwardQuantities{40, 40}}, 1);
    win();
    win();
    OfferOnly(&Offer::cardAwardWeighting, {AwardQuantities{3, 3}}, 1);
    const std::string character = win().cardCharacter;
    EXPECT_EQ(Rings(), 80);
    EXPECT_EQ(ProcessManager::GetSystem<CharacterCardSystem>()->GetNumberOfCardsInPlayerInventory(character), 3);

    EventDispatch::GenerateEvent("RunCancelled");
    std::vector<std::string> totals;
    for (const Report& report : Reports("resource_given"))
        if (report["reason"] == "RunSpring") totals.push_back(report["resource"] + " " + report["quantity"]);
    // Payments are summed by resource, so the two wins give one line.
    EXPECT_EQ(totals, (std::vector<std::string>{"Gold Rings 80", character + "_Cards 3"}));
}
}
