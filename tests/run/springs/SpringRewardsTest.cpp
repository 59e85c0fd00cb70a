/*
 * Checks the rewards that a correct swipe on a spring brings while a live event offers them. Each
 * test starts an event with one kind of reward, swipes, and looks at the returned reward, the
 * player's holdings or the report sent when the run ends.
 */
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/rewards/RewardingGameTest.h"
#include "run/springs/SpringRewardSystem.h"
#include "shell/gestures/CartesianDir.h"
#include "support/LiveEvents.h"
#include "support/Reports.h"

namespace {

using Offer = GameServerAPI::EventEffectSpringRewards;
using GameServerAPI::AwardQuantities;

class SpringRewardsTest : public RewardingGameTest {
protected:
    using Reward = SpringRewardSystem::SpringReward;

    // Makes a correct swipe on a spring, and returns its reward.
    static std::optional<Reward> SwipeRight() {
        EventDispatch::GenerateEvent("OnSingleSpringGestureSuccess", CartesianDir::Right);
        return SpringRewardSystem::Instance().LastReward();
    }
    // Lets springs give only one kind of reward. All kinds get the same amounts.
    static void OfferOnly(int Offer::* weighting, RequiredList<AwardQuantities> amounts, int step) {
        Offer offer{.uniqueId = "springs", .defaultRaritySettings = {{{CharacterCardRarity::Common, 1}}}};
        // The pointer to member selects the weighting to raise, and the other weightings keep
        // their defaults.
        offer.*weighting = 1;
        offer.ringAwardQuantities = offer.gemAwardQuantities = offer.commonCardAwardQuantities = amounts;
        offer.ringAwardRounding = offer.gemAwardRounding = offer.commonCardAwardRounding = step;
        StartEvent({"springs", {offer}});
    }
};

TEST_F(SpringRewardsTest, AnAmountIsRoundedToItsStep) {
    // No event has started yet, so a swipe brings nothing.
    EXPECT_FALSE(SwipeRight());
    // Amounts go to the nearest multiple of the step, and a half goes up: 35 by 10 gives 40, but
    // 34 gives 30.
    const struct {
        int drawn, step, paid;
    } cases[] = {{38, 5, 40}, {37, 5, 35}, {35, 10, 40}, {34, 10, 30}, {7, 1, 7}};
    for (const auto& [drawn, step, paid] : cases) {
        // Equal lower and upper bounds make the random draw certain.
        OfferOnly(&Offer::gemAwardWeighting, {AwardQuantities{drawn, drawn}}, step);
        EXPECT_EQ(SwipeRight().value_or(Reward()).quantity, paid) << drawn << " by " << step;
    }
    // A step of zero or an empty list of amounts gives no reward at all, rather than one of zero.
    OfferOnly(&Offer::gemAwardWeighting, {AwardQuantities{7, 7}}, 0);
    EXPECT_FALSE(SwipeRight());
    OfferOnly(&Offer::gemAwardWeighting, {}, 1);
    EXPECT_FALSE(SwipeRight());
}

TEST_F(SpringRewardsTest, EachIsPaidAndTheRunsEndReportsTheTotals) {
    OfferOnly(&Offer::ringAwardWeighting, {AwardQuantities{40, 40}}, 1);
    SwipeRight();
    SwipeRight();
    OfferOnly(&Offer::cardAwardWeighting, {AwardQuantities{3, 3}}, 1);
    // The character is drawn, so its name is kept for the checks below.
    const std::string character = SwipeRight().value().cardCharacter;
    EXPECT_EQ(Rings(), 80);
    EXPECT_EQ(ProcessManager::GetSystem<CharacterCardSystem>()->GetNumberOfCardsInPlayerInventory(character), 3);

    EventDispatch::GenerateEvent("RunCancelled");
    std::vector<std::string> totals;
    for (const Report& report : Reports("resource_given"))
        if (report["reason"] == "RunSpring") totals.push_back(report["resource"] + " " + report["quantity"]);
    // The two payments of 40 rings are reported as one total, and a cancelled run reports too.
    EXPECT_EQ(totals, (std::vector<std::string>{"Gold Rings 80", character + "_Cards 3"}));
}
}
