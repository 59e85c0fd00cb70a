/*
 * Plays the wheel's page through its buttons and dialogs and checks what the player pays, sees and
 * receives. Spin carries a turn from the tap to the finish and compares three things on the way:
 * the prizes laid out before it, the prize written to the properties and the segment under the
 * pointer. The prize is paid as the turn begins, so the animation only has to stop where the
 * payment already points. Settings, prizes and display are looked up again at each use, so no
 * reference is kept across a change of page.
 */
#include "menus/wheel/WheelOfFortuneDisplay.h"
#include "common/messages/schema/EconomyMessages.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/ui/pointers/HitTest.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/rewards/DialogContent_PlayerReward.h"
#include "menus/wheel/WheelPrizeView.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreUtils.h"
#include "progress/wallets/RingStorage.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "support/AllocationCounter.h"
#include "support/Reports.h"
#include "support/ServerTuning.h"
#include "support/TextsBelow.h"

namespace {

using Payment = WheelOfFortune::Payment;

class WheelOfFortuneDisplayTest : public RewardingGameTest {
protected:
    static WheelOfFortuneSettings& Spins() { return *WheelOfFortuneSettings::Instance(); }
    static WheelOfFortuneRewards& Prizes() { return *WheelOfFortuneRewards::Instance(); }
    static WheelOfFortuneDisplay& Wheel() { return *Scene::FindFirst<WheelOfFortuneDisplay>(Include::Inactive); }

    // Spins the wheel and closes all dialogs. Returns the segment at which the wheel has stopped.
    int Spin(std::string_view button) {
        // Copied before the tap, because the wheel can be laid out anew after a spin and the index
        // of the segment would then name another prize.
        const WheelOfFortuneRewards::Segments before = Prizes().GetSegments();
        const int rewards = m_events->Count("OnPlayerRewarded");
        Play(fmt::format("tap {}", button));
        RunFrames(2);
        EXPECT_EQ(m_events->Count("OnPlayerRewarded"), rewards + 1) << "paid before it turns";
        EXPECT_FALSE(DialogStack::IsDialogShown());
        // Saves now rather than at some later time, since the identifier of the prize is read back
        // from the stored properties.
        PropertyStore::SaveImmediate();
        const std::string paid = PropertyStore::GetActiveProperties().GetString("WOFLastPrizeWon");

        // The dialog comes up when the wheel has stopped; until then the pointer passes over
        // segments that have not won.
        EXPECT_TRUE(RunUntil(DialogStack::IsDialogShown, 20));
        const int segment = Wheel().SegmentUnderPointer();
        EXPECT_EQ(before[segment].entry->m_identifier, paid);
        RunSeconds(0.5);
        while (DialogStack::IsDialogShown()) DialogStack::HideDialog();
        EXPECT_TRUE(RunUntilEvent("WheelOfFortuneFinished", 20));
        RunSeconds(0.6);
        // Up().y is the cosine of the tilt: 1 for an upright picture, -1 for one on its head. The
        // tolerance of 0.001 allows about 2.5 degrees.
        for (const Ref<WheelPrizeView> prize : Wheel().GetObject().FindAllBelow<WheelPrizeView>())
            EXPECT_NEAR(prize->Picture().Up().y, 1, 0.001) << "a prize stands upside down";
        return segment;
    }
};

TEST_F(WheelOfFortuneDisplayTest, TwoSpinsAreFreeThenOneIsForAVideoAndTheRestForStarRings) {
    OpenPage(MenuEnums::menu_rewards);
    Spin("FreeSpinButton");
    // The first free spin leaves a second one, so there is nothing to wait for yet. The second
    // starts the window of 6 * 3600 = 21,600 seconds; the tolerance covers the time that Spin
    // itself takes.
    EXPECT_FALSE(Spins().CountdownActive());
    Spin("FreeSpinButton");
    EXPECT_NEAR(Spins().RefreshAndGetSecondsUntilFreeSpin(), 6 * 3600, 20);

    AnswerVideos(ServiceSettings::VideoAnswer::Watched);
    Play("tap VideoSpinButton");
    RunSeconds(1.5);
    Spin("FreeSpinButton");
    EXPECT_FALSE(Scene::FindByName("VideoSpinButton") || Scene::FindByName("FreeSpinButton"));

    // The event recorder is put away so that only the page at rest is measured. It has to be back
    // before the next Spin, which counts its events.
    m_events.reset();
    const AllocationCounter allocations;
    RunSeconds(2);
    EXPECT_EQ(allocations.Count(), 0u) << "at rest, with the count-down going";
    m_events.emplace();

    RingStorage::AwardStarRings(10, "Debug");
    const int stars = StarRings();
    const int price = StoreUtils::GetItemCost(*StoreContent::GetStoreEntry("Wheel Spin"));
    const auto before = Prizes().GetSegments();
    const WheelPrize won = before[Spin("PaidSpinButton")];
    // Cost and prize arrive together: at a price of 3, a prize of 5 star rings times 2 changes the
    // balance by 7, and one without star rings by -3.
    EXPECT_EQ(StarRings() - stars, won.entry->m_awards.m_playerStars * won.multiplier - price);
}

TEST_F(WheelOfFortuneDisplayTest, WhoHasItsHeroesIsCongratulatedOnAJackpotOfRings) {
    UnlockHeroesOfTheWheel();
    // The first two fields are the prize and its quantity. The test relies on the next spin
    // landing on this jackpot.
    Prizes().LoadJackpot("wof_jackpot_rings,25000,False,100,0");
    OpenPage(MenuEnums::menu_rewards);
    Play("tap FreeSpinButton");
    ASSERT_TRUE(AwaitDialog("Jackpot Dialog"));
    EXPECT_EQ(DialogSays("Line"), "25,000 rings");
    EXPECT_THAT(TextsBelow(Wheel()), testing::Not(testing::Contains("25,000"))) << "a normal prize takes its place";
    Play("tap WheelJackpotDialog/SafeZone/Panel/Buttons/Confirm");
    EXPECT_TRUE(RunUntilEvent("WheelOfFortuneFinished", 20));
    EXPECT_EQ(Rings(), 25000);
}

TEST_F(WheelOfFortuneDisplayTest, TheServerSetsThePriceOfASpin) {
    OpenPage(MenuEnums::menu_rewards);
    while (Spins().FreebieSpinAvailable()) Spins().OnFreeSpinConsumed();
    // The price changes while the page is open, so the button has to follow it without being
    // opened again.
    TuneFromServer({GameServerAPI::GameDataWheelOfFortune{.timeWindowLengthHours = 6, .spinCostKorvex = 7}});
    RunFrames(2);
    const Ref<Object> button = Scene::FindByName("PaidSpinButton");
    ASSERT_TRUE(button);
    EXPECT_THAT(TextsBelow(button->Get<QVButton>()), testing::Contains("7"));
    // Only free spins are reported with a price of 0.
    RingStorage::AwardStarRings(20, "Debug");
    Spin("PaidSpinButton");
    // These two spins skip the display. The reports keep the order of the calls: 7 for the tap on
    // the button, 7 for Video, 0 for Free.
    for (const Payment payment : {Payment::Video, Payment::Free}) WheelOfFortune().Spin(payment);
    EXPECT_THAT(ValuesOf(Reports("wheel_spin"), "price"), testing::ElementsAre("7", "7", "0"));
}

TEST_F(WheelOfFortuneDisplayTest, ATapHastensTheNextJackpot) {
    // Wins one jackpot and measures from the moment the stop button appears, so that the turn and
    // the dialogs do not count. Each call uses up one of the two free spins.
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
    // C++ does not fix which of the two calls runs first. Either order works, because each call
    // loads its own jackpot and leaves the page at its end.
    EXPECT_GT(secondsToTheNext(false) - secondsToTheNext(true), 1);
}

// On a wide screen, the page has a spin button where the button to the page was.
TEST_F(WheelOfFortuneDisplayTest, ADoubleClickOnTheWayToTheWheelDoesNotSpinIt) {
    Window::SetSize(1280, 720);
    RunSeconds(0.5);
    // Found once, as a fraction of the screen, because the second click must hit the same place
    // even if another page is there by then.
    const Vector2 place = FindTouchPoint("RewardsButton").value() / Screen::Size();
    const std::string click = fmt::format("tap {} {}", place.x, place.y);
    Play(click);
    RunSeconds(0.15);
    Play(click);
    ASSERT_TRUE(ReachPage(MenuEnums::menu_rewards));
    RunSeconds(1);
    // A button that can still be touched shows that the second click has not started a spin.
    EXPECT_TRUE(FindTouchPoint("FreeSpinButton"));
}

TEST_F(WheelOfFortuneDisplayTest, LeavingInMidSpinReleasesEverything) {
    OpenPage(MenuEnums::menu_rewards);
    const WheelOfFortuneRewards::Segments before = Prizes().GetSegments();
    Play("tap FreeSpinButton");
    RunSeconds(2);
    ASSERT_TRUE(Wheel().IsSpinning());
    PressBack();
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_rewards) << "the player would not see the prize";
    OpenPage(MenuEnums::menu_main);
    EXPECT_EQ(m_events->Count("OnPlayerRewarded"), 1);
    // These holds lie outside the page and would outlast it: rewards would stay hidden or the
    // store buttons locked on other pages.
    EXPECT_FALSE(DialogContent_PlayerReward::ShowDelayed() ||
                 TopRingBarOverlay::Instance()->IsCurrencyAnimationPaused());
    EXPECT_TRUE(TopRingBarOverlay::Instance()->StoreButtonsEnabled());
    RunSeconds(2);
    EXPECT_FALSE(DialogStack::IsDialogShown());

    OpenPage(MenuEnums::menu_rewards);
    // The spin counts as used although its end was not seen, so new prizes are laid out.
    EXPECT_NE(Prizes().GetSegments(), before);
    EXPECT_TRUE(Scene::FindByName("OddsButton"));
    PressBack();
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_main);

    OpenPage(MenuEnums::menu_rewards);
    Spin("FreeSpinButton");
    PressBack();
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_main);
}

}
