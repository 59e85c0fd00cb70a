/*
 * Plays through the zone carousel of the builder as a player would: it taps arrows and buttons,
 * waits for pages and then checks the selected zone, the raised events and the zone of the next
 * run. A new player has Saltmere, with Temple and then Beach after it; Temple can be revealed from
 * level 3. Depending on that, an arrow leads to the builder, the locked page or the reveal page.
 * The zone chosen in the builder and the zone for runs can differ, and many tests are about
 * keeping them apart.
 */
#include "common/messages/schema/MenuEffectMessages.h"
#include "menus/builder/HappinessBar.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/mainmenu/FrontEndTest.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/wallets/RingStorage.h"
#include "progress/zones/HappinessSystem.h"
#include "progress/zones/SelectedZone.h"
#include "run/track/generation/TrackGenerator.h"
#include "support/LiveEvents.h"

namespace {

using enum TrackZone;

class ZoneCarouselTest : public FrontEndTest {
protected:
    static ZoneCarouselOverlay& Carousel() { return *ZoneCarouselOverlay::Instance(); }
    static TrackZone Selected() { return SelectedZone::ID(); }
    // Only raises the event, for tests that need a revealed zone without going through the reveal
    // page.
    static void Reveal(TrackZone zone) { EventDispatch::GenerateEvent("OnZoneRevealed", zone); }

    [[nodiscard]] bool OpenBuilder() { return Tap("BuildButton") && Reach(menu_builder); }
    // Being on the page isn't enough, since the curtain may still be moving over it.
    [[nodiscard]] bool ReachCurtainPage(MenuEnums page) {
        if (!RunUntil([page] { return IsOn(page) && !ZoneTransitionOverlay::IsTransitioning(); })) return false;
        RunSeconds(0.5); // until the page has appeared
        return true;
    }
    // A failed ASSERT leaves only this helper and not the test, so it is called as the last step.
    void ExpectARunIn(TrackZone zone) {
        ASSERT_TRUE(Reach(menu_main));
        ASSERT_TRUE(PressPlay());
        EXPECT_EQ(TrackGenerator::Instance()->CurrentZoneID(), zone);
    }
};

TEST_F(ZoneCarouselTest, GoesToALockedZoneAndBack) {
    ASSERT_TRUE(OpenBuilder());
    ASSERT_TRUE(Tap("NextZone") && ReachCurtainPage(menu_locked_zone));
    ASSERT_TRUE(Tap("NextZone"));
    // The page stays the same from one locked zone to the next, so there is no page to wait for.
    RunSeconds(1);
    EXPECT_THAT(m_events->Lines({"UpdateLockedZone"}),
                testing::ElementsAre("UpdateLockedZone Temple", "UpdateLockedZone Beach"));
    EXPECT_EQ(TextIn(Element(menu_locked_zone, "Name")), "Beach");

    ASSERT_TRUE(Tap("PreviousZone") && Tap("PreviousZone") && Reach(menu_builder));
    RunFrames(3);
    // The whole trip over two locked zones may complete just one zone change. The frames before
    // give a surplus event time to arrive.
    EXPECT_EQ(m_events->Count("ZoneChangeCompleted"), 1);
    Back();
    ExpectARunIn(Saltmere);
}

TEST_F(ZoneCarouselTest, TurningRoundWhileALockedZoneComesLeadsBack) {
    ASSERT_TRUE(OpenBuilder() && Tap("NextZone"));
    // Catches the moment at which the locked page is on its way but not yet shown.
    ASSERT_TRUE(RunUntil([] { return MenuStack::Instance().NextPage() == menu_locked_zone; }));
    Carousel().Action_PreviousZone();
    EXPECT_TRUE(Reach(menu_builder));
}

TEST_F(ZoneCarouselTest, TheBackKeyLeadsHomeFromALockedOrUnrevealedZone) {
    // At first Temple is locked. With level 3 it is unlocked but not revealed, which leads to the
    // other page. Each round begins in Saltmere again, so going home must drop the zone that was
    // only looked at.
    for (const MenuEnums page : {menu_locked_zone, menu_reveal_zone}) {
        if (page == menu_reveal_zone) GiveLevel(3);
        ASSERT_TRUE(OpenBuilder());
        EXPECT_EQ(Selected(), Saltmere);
        ASSERT_TRUE(Tap("NextZone") && ReachCurtainPage(page));
        RunSeconds(1);
        Back();
        ASSERT_TRUE(Reach(menu_main));
    }
    EXPECT_FALSE(SelectedZone::IsRevealed(Temple));
    ExpectARunIn(Saltmere);
}

TEST_F(ZoneCarouselTest, RevealsAZoneOnceAndRemembersWhereThePlayerBuilt) {
    GiveLevel(3);
    ASSERT_TRUE(OpenBuilder());
    ASSERT_TRUE(Tap("NextZone") && ReachCurtainPage(menu_reveal_zone));
    ASSERT_TRUE(Tap("RevealButton") && Reach(menu_builder));
    EXPECT_THAT(m_events->Lines({"OnZoneRevealed"}), testing::ElementsAre("OnZoneRevealed Temple"));
    Back();
    ASSERT_TRUE(Reach(menu_main));
    // Building in Temple doesn't change where runs take place. The builder still opens in Temple,
    // even after a restart, and then the track has to show Temple as well.
    EXPECT_EQ(Selected(), Saltmere);

    Restart();
    ASSERT_TRUE(OpenBuilder());
    EXPECT_EQ(Selected(), Temple);
    EXPECT_EQ(TrackGenerator::Instance()->CurrentZoneID(), Temple);
}

TEST_F(ZoneCarouselTest, OnlyAQuickSwipeMovesAndOnlyByOneZone) {
    ASSERT_TRUE(OpenBuilder());
    RunSeconds(1);
    // The same direction as the swipe below, but slow, so it must not count.
    Play("drag 0.8 0.75 0.1 0.75 1.2");
    EXPECT_EQ(Selected(), Saltmere);
    Play("swipe left");
    RunFrames(2);
    // The swipe's move is still under way, so this second step is ignored. Otherwise Beach would
    // be selected.
    Carousel().Action_NextZone();
    EXPECT_EQ(Selected(), Temple);
}

TEST_F(ZoneCarouselTest, ALevelUpAtAnyMomentOfAMoveLeavesTheCurtainOpen) {
    GiveLevel(3);
    Reveal(Temple);
    for (const bool goesHome : {false, true}) {
        // The delays place the dialog at the start of a move, in the middle and near its end.
        // Temple is unlocked and revealed beforehand, so that arrows lead from builder to builder.
        for (const double delay : {0.0, 0.3, 0.6, 1.0}) {
            SCOPED_TRACE(fmt::format("home {}, after {} s", goesHome, delay));
            if (IsOn(menu_main)) ASSERT_TRUE(OpenBuilder());
            RunSeconds(1);
            if (goesHome) Back();
            else ASSERT_TRUE(Tap(Selected() == Temple ? "PreviousZone" : "NextZone"));
            RunSeconds(delay);
            DialogStack::ShowDialog("Level Up Dialog");
            RunSeconds(2);
            DialogStack::HideDialog();
            ASSERT_TRUE(Reach(goesHome ? menu_main : menu_builder));
        }
    }
    ExpectARunIn(Saltmere);
}

TEST_F(ZoneCarouselTest, ALevelThatUnlocksAZoneLeadsToItsRevealEvenOnTheWayHome) {
    GiveLevel(2);
    ASSERT_TRUE(OpenBuilder());
    GiveLevel(3, /*withDialog=*/true);
    RunSeconds(1.7);
    // The player leaves while the level-up dialog is still due, so it appears on the way home. Its
    // confirmation must lead to Temple's reveal all the same.
    Back();
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown));
    RunSeconds(2);
    ASSERT_TRUE(Tap("Confirm") && ReachCurtainPage(menu_reveal_zone));
    RunSeconds(3);
    // The curtain has stopped moving but must stay closed behind the reveal page until the zone is
    // revealed.
    EXPECT_TRUE(ZoneTransitionOverlay::IsActive());
    ASSERT_TRUE(Tap("RevealButton") && Reach(menu_builder));
    EXPECT_EQ(Selected(), Temple);
}

// While the zone of a live event is first, a zone's position in the carousel differs from its number.
TEST_F(ZoneCarouselTest, KeepsZonesAndPlacesApart) {
    ProgressionManager::Instance()->SetEventZoneAvailable(Fungmoor, true);
    EXPECT_EQ(Selected(), Saltmere);
    ASSERT_TRUE(OpenBuilder());
    RunSeconds(1);
    // With the event's zone at the front there is a place before Saltmere, but the arrow must not
    // lead to it.
    Carousel().Action_PreviousZone();
    EXPECT_EQ(Selected(), Saltmere) << "no arrow leads to the zone of an event";
    ASSERT_TRUE(Tap("NextZone") && ReachCurtainPage(menu_locked_zone));
    EXPECT_EQ(Selected(), Temple);
    Back();
    ASSERT_TRUE(Reach(menu_main));

    // The takeover changes the zone for runs to Fungmoor, while the builder still opens in
    // Saltmere. Leaving the builder has to bring Fungmoor back.
    StartEvent({"takeover", {GameServerAPI::EventEffectTakeoverZone{Fungmoor}}});
    ASSERT_TRUE(RunUntil([] { return Selected() == Fungmoor; }) && RunUntilEvent("ZoneChangeCompleted"));
    ASSERT_TRUE(OpenBuilder());
    EXPECT_EQ(Selected(), Saltmere);
    Back();
    ExpectARunIn(Fungmoor);
}

TEST_F(ZoneCarouselTest, TheBuildButtonCountsWhatTheSelectedZoneOffers) {
    GiveLevel(3);
    // The save has an active pin with an animal in Temple and none in Saltmere.
    Restart({{"ClukkaStorageProperty", "1"},
             {"BuilderSaveData_Temple", R"({"m_activePinData":[{"m_pinIndex":0,"AnimalCount":1,"AnimalType":0}]})"}});
    const Object& badge = *Element(menu_main, "BuildButton").FindChild("Face/Badge");
    for (const TrackZone zone : {Temple, Saltmere}) {
        ZoneCarouselOverlay::SetSelectedZone(zone);
        // No frame runs after the selection, so the badge has to change at once.
        EXPECT_EQ(badge.Active(), zone == Temple);
    }
}

TEST_F(ZoneCarouselTest, BeforeTheFirstRealRunAnArrowDoesNothing) {
    Restart({{"FTUE", R"({"m_completedPhase":[1,0,1,0,1]})"}}, /*skipTutorial=*/false);
    // If these phases allowed normal play, the arrow would be free to move and the test would
    // prove nothing.
    ASSERT_FALSE(FTUEManager::AllowNormalGameplay());

    ASSERT_TRUE(OpenBuilder());
    Carousel().Action_NextZone();
    RunSeconds(1);
    EXPECT_EQ(Selected(), Saltmere);
    ASSERT_TRUE(Tap("BuilderBackButton") && Reach(menu_main));
    EXPECT_FALSE(TopRingBarOverlay::Instance()->StoreButtonsEnabled());
}

TEST_F(ZoneCarouselTest, ATakeoverDoesNotShutInANewPlayerOnHisWayHome) {
    Restart({{"FTUE", R"({"m_completedPhase":[1,0,1,0,1]})"}}, /*skipTutorial=*/false);
    // Waits only for the event and not for the page, so the takeover arrives while the player is
    // still on the way.
    ASSERT_TRUE(OpenBuilder() && Tap("BuilderBackButton") && RunUntilEvent("MainMenuActive"));
    ProgressionManager::Instance()->SetEventZoneAvailable(Fungmoor, true);
    EventDispatch::GenerateEvent("TakeoverZoneReveal", Fungmoor);
    EXPECT_TRUE(Reach(menu_main));
}

TEST_F(ZoneCarouselTest, AZoneThatOpenedBeforeTheTutorialShutsNobodyInAfterIt) {
    GiveLevel(2);
    Restart({}, /*skipTutorial=*/false);
    // Temple opens during the tutorial, while a takeover is already running. The player reveals it
    // there and goes home.
    TutorialSystem::Enable();
    StartEvent({"takeover", {GameServerAPI::EventEffectTakeoverZone{Fungmoor}}});
    GiveLevel(3, /*withDialog=*/true);
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown));
    RunSeconds(2);
    ASSERT_TRUE(Tap("Confirm") && ReachCurtainPage(menu_reveal_zone) && Tap("RevealButton") && Reach(menu_builder));
    Back();
    ASSERT_TRUE(Reach(menu_main));

    // After the tutorial the menu is entered afresh. Temple's reveal is done and must not come up
    // again on the way into the builder or out of it, and runs take place in the zone of the
    // takeover.
    TutorialSystem::Disable();
    Arrive();
    ASSERT_TRUE(OpenBuilder());
    Back();
    ExpectARunIn(Fungmoor);
}

TEST_F(ZoneCarouselTest, TheHappinessBarPaysAStepOnceWhileItStillCounts) {
    HappinessSystem& happiness = *HappinessSystem::Instance();
    const HappinessReward& step = happiness.GetZoneMetaData().Rewards()[0];
    ASSERT_EQ(step.Type(), Reward::Prize::Rings);
    ASSERT_TRUE(OpenBuilder() && RunUntil(&HappinessBar::NotNull));
    const HappinessBar& bar = *HappinessBar::Instance();

    // If the step needs 100, the first gain stops at 90 and pays nothing, and the second goes on
    // to 150 and passes it.
    for (const int gain : {step.HappinessRequired() - 10, 60}) {
        EXPECT_EQ(RingStorage::TotalBankedRings(), 0);
        happiness.AwardHappiness(gain, {}, 0);
        ASSERT_TRUE(RunUntil([&] { return bar.Animating(); }));
        // The first round ends when the bar comes to rest, the second as soon as rings arrive. The
        // bar must still be moving then, which shows that the step is paid when it is passed and
        // not at the end.
        ASSERT_TRUE(RunUntil([&] { return !bar.Animating() || RingStorage::TotalBankedRings() > 0; }));
    }
    EXPECT_TRUE(bar.Animating());
    RunSeconds(4);
    // After the bar has had time to finish, the amount must still be that of a single payment.
    EXPECT_EQ(RingStorage::TotalBankedRings(), step.Amount());
    EXPECT_FLOAT_EQ(bar.progressFillAmount, happiness.GetBarProgress());

    happiness.AwardHappiness(1, {}, 0); // a single heart arrives in one step
    EXPECT_TRUE(RunUntil([&] { return bar.progressFillAmount == happiness.GetBarProgress(); }));
}

}
