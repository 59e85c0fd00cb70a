/*
 * Checks the rules behind the wheel: its chances, free spins, prices and jackpots, and what the
 * save keeps of them. Some cases play through the page with Spin, which follows a turn from tap to
 * finish; others drive the prizes and settings directly, which makes a hundred thousand draws or
 * two hundred layouts affordable. Prizes and settings are shared instances, so a layout, a jackpot
 * or a used spin stays in force for the steps after it. Jackpots and layouts are therefore set
 * before the page is opened.
 */
#include "common/messages/schema/EconomyMessages.h"
#include "common/ui/buttons/QVButton.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/rewards/DialogContent_PlayerReward.h"
#include "menus/wheel/WheelOfFortuneDisplay.h"
#include "progress/characters/CharacterState.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/store/StoreContent.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "support/AllocationCounter.h"
#include "support/ServerTuning.h"
#include "support/TextsBelow.h"

#include <numeric>

namespace {

class WheelOfFortuneTest : public RewardingGameTest {
protected:
    static WheelOfFortuneSettings& Spins() { return *WheelOfFortuneSettings::Instance(); }
    static WheelOfFortuneRewards& Prizes() { return *WheelOfFortuneRewards::Instance(); }
    static WheelOfFortuneDisplay& Wheel() { return *Scene::FindFirst<WheelOfFortuneDisplay>(Include::Inactive); }

    // Until then the jackpot is always cards.
    static void UnlockItsHeroes() {
        for (const char* hero : {"Brinza", "Lottle", "Glimmet"}) CharacterState::UnlockCharacter(hero, "Debug");
    }
    // To the end, past all dialogs. Answers with the segment at which it has stopped.
    int Spin(std::string_view button) {
        // A copy from before the tap: after a win another jackpot takes segment 0, and the
        // comparison below would look at the wrong prize.
        const WheelOfFortuneRewards::Segments before = Prizes().GetSegments();
        const int rewards = m_events->Count("OnPlayerRewarded");
        Play(fmt::format("tap {}", button));
        RunFrames(2);
        // Counted against the number before, since a test can spin several times; exactly one
        // reward may be added.
        EXPECT_EQ(m_events->Count("OnPlayerRewarded"), rewards + 1) << "paid before it turns";
        EXPECT_FALSE(DialogStack::IsDialogShown());
        PropertyStore::SaveImmediate();
        const std::string paid = PropertyStore::GetActiveProperties().GetString("WOFLastPrizeWon");

        EXPECT_TRUE(RunUntil(DialogStack::IsDialogShown, 20));
        const int segment = Wheel().SegmentUnderPointer();
        // The properties tell what was paid, the pointer what was shown. Both must name the same
        // prize.
        EXPECT_EQ(before[segment].entry->m_identifier, paid);
        RunSeconds(0.5);
        while (DialogStack::IsDialogShown()) DialogStack::HideDialog();
        // Closing the dialogs is not yet the end. Without this wait, the next tap could come while
        // the buttons of the page are still missing.
        EXPECT_TRUE(RunUntilEvent("WheelOfFortuneFinished", 20));
        RunSeconds(0.6);
        return segment;
    }
};

TEST_F(WheelOfFortuneTest, TwoSpinsAreFreeThenOneIsForAVideoAndTheRestForStarRings) {
    OpenPage(MenuEnums::menu_rewards);
    Spin("FreeSpinButton");
    EXPECT_FALSE(Spins().CountdownActive());
    Spin("FreeSpinButton");
    // Six hours from the use of the last free spin, 21,600 seconds, less the few seconds for which
    // the wheel was turning.
    EXPECT_NEAR(Spins().RefreshAndGetSecondsUntilFreeSpin(), 6 * 3600, 20);

    AnswerVideos(ServiceSettings::VideoAnswer::Watched);
    Play("tap VideoSpinButton");
    RunSeconds(1.5);
    // The watched video gives one more spin, taken with the same button as a free one. After it,
    // only the paid spin is left.
    Spin("FreeSpinButton");
    EXPECT_FALSE(Scene::FindByName("VideoSpinButton") || Scene::FindByName("FreeSpinButton"));

    // Recording events could allocate memory too, so the recorder is away during the count and is
    // made again for the next Spin.
    m_events.reset();
    const AllocationCounter allocations;
    RunSeconds(2);
    EXPECT_EQ(allocations.Count(), 0u) << "at rest, with the count-down going";
    m_events.emplace();

    const int stars = StarRings();
    const auto before = Prizes().GetSegments();
    const WheelPrize won = before[Spin("PaidSpinButton")];
    // The spin costs 3: a prize of 2 star rings times 5 leaves 10 - 3 = 7 more, any prize without
    // star rings leaves 3 fewer.
    EXPECT_EQ(StarRings() - stars, won.entry->m_awards.m_playerStars * won.multiplier - 3);

    ASSERT_TRUE(ComeBack() && Settle());
    // The count-down goes on from the save instead of starting again or being lost. 5.9 hours
    // allows for 6 minutes spent since it began.
    EXPECT_GT(Spins().RefreshAndGetSecondsUntilFreeSpin(), 5.9 * 3600);
    PassHours(6);
    // Called for its effect, not its result: it brings the spins up to date with the clock before
    // the next line asks for them.
    Spins().RefreshAndGetSecondsUntilFreeSpin();
    EXPECT_TRUE(Spins().IsSpinAvailable());
}

TEST_F(WheelOfFortuneTest, PrizesComeAsOftenAsTheOddsSay) {
    constexpr int spins = 100'000;
    Prizes().LayOut(1);
    // By the chance that was shown for it, in steps of five percent: how often it should have won, and how often it
    // has.
    std::map<int, std::pair<double, int>> bands;
    for (int spin = 0; spin < spins; ++spin) {
        // Read again before each draw, because a draw can change the odds of the next one.
        const auto odds = Prizes().GetOdds();
        ASSERT_NEAR(std::reduce(odds.begin(), odds.end()), 1, 1e-9);
        // Segment 0, the jackpot, has the band -1 to itself. Elsewhere odds of 0.14 give int(2.8)
        // = 2, the band from 10 to below 15 percent.
        const auto bandOf = [&](int segment) { return segment == 0 ? -1 : int(odds[segment] * 20); };
        // The sum of the odds is the number of wins to expect: two segments at 0.14 add 0.28 to
        // their band in each draw.
        for (int segment = 0; segment < std::ssize(odds); ++segment) bands[bandOf(segment)].first += odds[segment];
        ++bands[bandOf(Prizes().PickWinningPrize())].second;
    }
    EXPECT_GE(bands.size(), 5u);
    // The square root of the expected count is about one standard deviation, so four are allowed:
    // 400 for 10,000 expected wins. The 1 added keeps bands with hardly any wins from failing by
    // chance.
    for (const auto& [band, count] : bands)
        EXPECT_NEAR(count.second, count.first, 4 * std::sqrt(count.first) + 1) << band;
}

TEST_F(WheelOfFortuneTest, KeepsItsPrizesUntilItIsSpun) {
    // Leaves the page and opens it again, which must not be enough to get other prizes.
    const auto reopen = [this] {
        PressBack();
        OpenPage(MenuEnums::menu_rewards);
        return Prizes().GetSegments();
    };
    OpenPage(MenuEnums::menu_rewards);
    const auto first = Prizes().GetSegments();
    // A count of 1 for each means that no prize is on the wheel twice.
    for (const WheelPrize& prize : first) EXPECT_EQ(std::ranges::count(first, prize), 1);
    EXPECT_EQ(reopen(), first);
    Spin("FreeSpinButton");
    EXPECT_NE(reopen(), first);
}

TEST_F(WheelOfFortuneTest, AJackpotThatIsWonIsFollowedByAnother) {
    Prizes().LayOut(1);
    const WheelPrize jackpot = Prizes().GetSegments()[0];
    // Loads the prize that already lies in segment 0 as the jackpot, set up so that the next spin
    // lands there.
    Prizes().LoadJackpot(jackpot.entry->m_identifier + ",1,False,100,0");
    OpenPage(MenuEnums::menu_rewards);
    EXPECT_EQ(Spin("FreeSpinButton"), 0);
    EXPECT_NE(Prizes().GetSegments()[0], jackpot);
    // The chance must drop back after the win, or the new jackpot would be won at once as well.
    EXPECT_LT(Prizes().GetOdds()[0], 0.1);
}

TEST_F(WheelOfFortuneTest, WhoHasItsHeroesIsCongratulatedOnAJackpotOfRings) {
    // Comes before the jackpot is loaded and the page opened; without the heroes, cards would take
    // the place of the rings.
    UnlockItsHeroes();
    Prizes().LoadJackpot("wof_jackpot_rings,5000,False,100,0");
    OpenPage(MenuEnums::menu_rewards);
    Play("tap FreeSpinButton");
    ASSERT_TRUE(AwaitDialog("Jackpot Dialog"));
    EXPECT_EQ(DialogSays("Line"), "5,000 rings");
    Play("tap WheelJackpotDialog/SafeZone/Panel/Buttons/Confirm");
    EXPECT_TRUE(RunUntilEvent("WheelOfFortuneFinished", 20));
    EXPECT_EQ(Rings(), 5000);
}

TEST_F(WheelOfFortuneTest, WhoHasItsHeroesOftenFindsABundleOfBoosters) {
    UnlockItsHeroes();
    int bundles = 0;
    for (int seed = 0; seed < 200; ++seed) {
        Prizes().LoadJackpot("");
        Prizes().LayOut(seed);
        if (Prizes().GetJackpotType() != WheelofFortuneAnalytics::PrizeType::FakeJackpot) continue;
        ++bundles;
        const WheelPrize jackpot = Prizes().GetSegments()[0];
        EXPECT_GE(jackpot.Quantity(), 8) << jackpot.entry->m_identifier;
        // A jackpot that has not been won must outlast both a trip through its saved text and a
        // layout with another seed.
        Prizes().LoadJackpot(Prizes().SaveJackpot());
        Prizes().LayOut(seed + 1);
        EXPECT_EQ(Prizes().GetSegments()[0], jackpot) << "until it is won";
    }
    // About one layout in five: 40 of 200. The standard deviation is near 5.7, so 25 to 55 leaves
    // room for chance.
    EXPECT_NEAR(bundles, 40, 15);
}

TEST_F(WheelOfFortuneTest, TheServerSetsThePriceOfASpin) {
    OpenPage(MenuEnums::menu_rewards);
    while (Spins().FreebieSpinAvailable()) Spins().OnFreeSpinConsumed();
    TuneFromServer({GameServerAPI::GameDataWheelOfFortune{.timeWindowLengthHours = 6, .spinCostKorvex = 7}});
    RunFrames(2);
    const Ref<Object> button = Scene::FindByName("PaidSpinButton");
    ASSERT_TRUE(button);
    EXPECT_THAT(TextsBelow(button->Get<QVButton>()), testing::Contains("7"));
    // The store entry has to carry the new price as well, so that the button does not show one
    // price and the store another.
    EXPECT_EQ(StoreUtils::GetItemCost(*StoreContent::GetStoreEntry("wheel_spin")), 7);
}

TEST_F(WheelOfFortuneTest, ATapHastensTheNextJackpot) {
    // Measures the time from the appearance of the stop button to the finish, with or without a
    // tap on it. The clock starts after the dialogs are closed, so their time is left out.
    const auto secondsToTheNext = [this](bool tap) {
        Prizes().LayOut(1);
        Prizes().LoadJackpot(Prizes().GetSegments()[0].entry->m_identifier + ",1,False,100,0");
        OpenPage(MenuEnums::menu_rewards);
        Play("tap FreeSpinButton");
        EXPECT_TRUE(RunUntil(DialogStack::IsDialogShown, 20));
        RunSeconds(0.5);
        while (DialogStack::IsDialogShown()) DialogStack::HideDialog();
        EXPECT_TRUE(RunUntil([] { return bool(Scene::FindByName("StopJackpotButton")); }, 5));
        const double start = Clock::UnscaledTime();
        if (tap) Play("tap StopJackpotButton");
        EXPECT_TRUE(RunUntilEvent("WheelOfFortuneFinished", 20));
        const double seconds = Clock::UnscaledTime() - start;
        PressBack();
        return seconds;
    };
    EXPECT_GT(secondsToTheNext(false) - secondsToTheNext(true), 1);
}

TEST_F(WheelOfFortuneTest, LeavingInMidSpinKeepsThePrizeAndReleasesEverything) {
    OpenPage(MenuEnums::menu_rewards);
    Play("tap FreeSpinButton");
    RunSeconds(2);
    ASSERT_TRUE(Wheel().IsSpinning());
    PressBack();
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_main);
    // The reward came at the start of the spin, so leaving can neither lose it nor pay it twice.
    EXPECT_EQ(m_events->Count("OnPlayerRewarded"), 1);
    EXPECT_FALSE(DialogContent_PlayerReward::ShowDelayed() ||
                 TopRingBarOverlay::Instance()->IsCurrencyAnimationPaused());
    EXPECT_TRUE(TopRingBarOverlay::Instance()->StoreButtonsEnabled());

    OpenPage(MenuEnums::menu_rewards);
    EXPECT_TRUE(Scene::FindByName("OddsButton"));
    // A whole spin after the broken one shows that no lock or pause of the first is left.
    Spin("FreeSpinButton");
}

TEST_F(WheelOfFortuneTest, ASpinIsInTheSaveBeforeTheWheelTurns) {
    OpenPage(MenuEnums::menu_rewards);
    Play("tap FreeSpinButton");
    RunFrames(2);
    PropertyStore::PermanentDisablePropertyStore(); // as if it were killed
    // Taken from memory after the draw. The same text after the return proves that the save
    // already held the weights as the spin had left them.
    const std::string weights = Prizes().SavePrizeWeightingsAsString();
    ASSERT_TRUE(ComeBack());
    EXPECT_FALSE(Spins().FreebieSpinAvailable());
    EXPECT_EQ(WheelofFortuneAnalytics::Instance()->TotalSpins(), 1);
    EXPECT_EQ(Prizes().SavePrizeWeightingsAsString(), weights);
}

TEST_F(WheelOfFortuneTest, ASpinFromAWrongFutureCostsOneWindow) {
    // Both free spins are used 400 days ahead, then the clock goes back. The wait must be one
    // window of 6 hours, not 400 days and 6 hours.
    PassHours(24 * 400);
    Spins().OnFreeSpinConsumed();
    Spins().OnFreeSpinConsumed();
    PassHours(-24 * 400);
    EXPECT_NEAR(Spins().RefreshAndGetSecondsUntilFreeSpin(), 6 * 3600, 1);
}

TEST_F(WheelOfFortuneTest, WhatDoesNotFitInASaveCountsAsMissing) {
    // Among the lists are one with three weights, one with nine, one of zeros only, and one with a
    // negative weight whose sum is still 100, so a check of the sum alone would let it pass. Each
    // is replaced as a whole by the default of eight weights, 2 + 7 * 14 = 100.
    for (const char* weights :
         {"", "1,2,3", "2,14,14,14,14,14,14,14,0", "-5,21,14,14,14,14,14,14", "0,0,0,0,0,0,0,0", "a,b"}) {
        LoadWith({{"WheelOfFortuneSegmentWeightings", weights}, {"WheelOfFortuneCachedJackpotData", weights}});
        EXPECT_EQ(Prizes().SavePrizeWeightingsAsString(), "2,14,14,14,14,14,14,14") << weights;
        Prizes().LayOut(1);
    }
    // Has to exist before the load whose error it collects. A container that cannot be read gives
    // one error and then counts as a new one, with its free spin.
    const ExpectedErrors errors;
    LoadWith({{"WOFPropertyContainer", "{no"}});
    EXPECT_EQ(errors.Texts().size(), 1u);
    EXPECT_TRUE(Spins().FreebieSpinAvailable());
}

}
