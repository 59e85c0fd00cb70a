/*
 * Plays the builder page in the whole game: entering it, opening a pin's card, paying, changing
 * zones and leaving. Views are the markers on the screen, while Pin() and Site() give the building
 * sites behind them, and tests compare the two. Enter, Open, Pay and Leave each wait for a page,
 * an event or an animation, so they must be called in the order in which a player would act. The
 * event recorder m_events counts what has happened and has to exist wherever Pay is used.
 */
#include "common/AppModes.h"
#include "common/saves/PropertyStore.h"
#include "core/routines/QVCoroutine.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Painter.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/pointers/HitTest.h"
#include "menus/builder/BuilderPinManager_UI.h"
#include "menus/builder/BuilderPin_UI.h"
#include "menus/builder/BuilderTest.h"
#include "menus/builder/HappinessBar.h"
#include "menus/builder/animals/AnimalFriendBuilder.h"
#include "progress/animals/AnimalFriend.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/RingStorage.h"
#include "progress/zones/SelectedZone.h"
#include "run/tutorial/TutorialSystem.h"
#include "services/platform/ServiceSettings.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "support/AllZones.h"
#include "support/AllocationCounter.h"
#include "support/LoseBundle.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using Mode = BuilderPinUIMode;

namespace {

class BuilderPageTest : public BuilderTest {
protected:
    static std::span<const Ref<BuilderPin_UI>> Views() {
        // The manager is found even while its page is hidden, but it must exist.
        return Scene::FindFirst<BuilderPinManager_UI>(Include::Inactive)->Views();
    }
    static std::vector<Mode> Modes() {
        std::vector<Mode> modes;
        for (const Ref<BuilderPin_UI>& view : Views()) modes.push_back(view->State());
        return modes;
    }
    // During a zone transition the page is already current but still covered, so it does not count
    // as reached.
    static bool IsOn(MenuEnums page) {
        return MenuStack::GetCurrentPageEnum() == page && !ZoneTransitionOverlay::IsActive();
    }

    // The script takes fractions of the screen: in a window of 360 x 640, the point (90, 320)
    // becomes "tap 0.25 0.5".
    void TapAt(Vector2 screenPoint) {
        Play(fmt::format("tap {} {}", screenPoint.x / Screen::Width(), screenPoint.y / Screen::Height()));
    }
    void Tap(Object& element) { TapAt(Rectangle::Of(element).ScreenBounds().Centre()); }

    // Starts the game as a new player who has played the tutorial and one run, but has not seen this page yet.
    void BeginAfterFirstRun(std::vector<std::string> arguments = {}) {
        arguments.insert(arguments.end(), {"--set", "skip-tutorial=false"});
        ASSERT_TRUE(Install(1, arguments));
        // The player is prepared in a first session. The phase is marked without a save of its
        // own, because SaveImmediate then writes both changes at once.
        TutorialSystem::Disable();
        FTUEManager::MarkPhaseComplete(FTUEPhase::FirstPostTutorialRun, /*performSave=*/false);
        PropertyStore::SaveImmediate();
        // The second boot reads the data folder of the first session, so the game starts from the
        // prepared save. The arguments are a copy, and the caller's list stays as it was.
        arguments.insert(arguments.end(), {"--data", DataFolder()});
        ASSERT_TRUE(Boot(arguments));
        CloseDialogs();
    }

    void CloseDialogs() {
        RunSeconds(2);
        // The limit of ten keeps a dialog that ignores Escape from holding the test forever. The
        // wait after each key lets a following dialog appear before the next look.
        for (int tries = 0; tries < 10 && DialogStack::IsDialogShown(); ++tries) {
            Play("key Escape");
            RunSeconds(2);
        }
    }
    void Enter(std::string_view button = "BuildButton") {
        Play(fmt::format("tap {}", button));
        ASSERT_TRUE(RunUntil([] { return IsOn(MenuEnums::menu_builder); }));
        RunSeconds(1.5);
    }
    void Leave() {
        Play("key Escape");
        ASSERT_TRUE(RunUntil([] { return IsOn(MenuEnums::menu_main); }));
    }
    // The number counts the markers shown now, not the pins of the site. Once a pin is built its
    // marker is gone, and the same number can mean another pin.
    void Open(int view) {
        Tap(Views()[view]->Marker());
        ASSERT_TRUE(RunUntilEvent("OnBuilderPinExpanded"));
        RunSeconds(0.5);
    }
    // Pays for a building with this button. Waits until the page shows the markers of the building sites again, and
    // closes all dialogs that have appeared.
    void Pay(std::string_view button) {
        // Counted before the tap, since the page has shown its markers earlier too. If the count
        // was 2, only a third event ends the wait.
        const int shown = m_events->Count("OnBuilderPinsShow");
        Play(fmt::format("tap {}", button));
        ASSERT_TRUE(RunUntil([&] { return m_events->Count("OnBuilderPinsShow") > shown; }));
        // The happiness bar must have finished first, so that dialogs which follow its animation
        // are closed as well.
        ASSERT_TRUE(RunUntil([] { return !HappinessBar::Instance()->Animating(); }));
        CloseDialogs();
    }
};

}

TEST_F(BuilderPageTest, ANewPlayerIsLedThroughHisFirstBuildAndBackHome) {
    BeginAfterFirstRun({"--size", "360x640"});
    Enter();
    Play("tap Confirm");
    ASSERT_TRUE(RunUntilEvent("BuilderWelcomeDialogDismissed"));
    // The welcome gives these 20 gems, which pay for the first building.
    EXPECT_EQ(GemStorage::TotalCount(), 20);
    EXPECT_THAT(Modes(), ElementsAre(Mode::Normal));
    RunSeconds(1);
    SavePicture("builder-first-pin");

    Open(0);
    // A tap beside the card would normally close it. During the first build it must stay open, or
    // the player would lose his way.
    Play("tap 0.5 0.8");
    RunSeconds(1);
    ASSERT_THAT(Modes(), ElementsAre(Mode::Expanded));
    SavePicture("builder-first-card");
    Play("tap BuildWithGems");
    Object& animal = Pin(0).GetObject().FindBelow<AnimalFriend>()->GetObject();
    EXPECT_LT(animal.FindChild("Root")->LocalScale().x, 0.1f); // invisible until it pops up
    ASSERT_TRUE(RunUntilEvent("FtueFirstBuildSequenceCompleted"));
    // The first building costs 10 of the 20 gems.
    EXPECT_EQ(GemStorage::TotalCount(), 10);
    EXPECT_EQ(Happiness().GetHappiness(), 200);

    ASSERT_TRUE(RunUntil([] { return FTUEManager::IsPhaseActive(FTUEPhase::PressBackInBuilder); }));
    // The site now has three more pins, but they stay locked until the player has been led back
    // home.
    EXPECT_THAT(Modes(), ElementsAre(Mode::Locked, Mode::Locked, Mode::Locked));
    // A tap on a locked pin must not disturb the guide, which still expects the back button.
    Tap(*Views()[1]->GetObject().FindChild("Locked"));
    RunSeconds(1);
    SavePicture("builder-locked-pins");
    Play("tap BuilderBackButton");
    EXPECT_TRUE(RunUntil([] { return IsOn(MenuEnums::menu_main); }));
}

// Fungmoor is open to new players during Glowcap Nights. Another zone can be the first if the site of Saltmere has
// failed to load.
TEST_F(BuilderPageTest, ANewPlayerCanBuildFirstInEachZone) {
    BeginAfterFirstRun({"--set", "home-events=true", "--set", "now=2027-01-21T09:00Z"});
    // Restoring this save is much quicker than a new boot, and makes the player new again for the
    // next zone.
    const std::string newPlayer = PropertyStore::GetSaveContentsString();
    for (int index = 0; index < zoneCount; ++index) {
        const TrackZone zone = TrackZone(index);
        SCOPED_TRACE(NameOf(zone));
        ASSERT_TRUE(PropertyStore::ProcessSaveString(newPlayer));
        UnlockAllZones();
        SelectedZone::Instance()->MoveTo(zone);
        // The first building costs more in some zones than the welcome gives, so gems must not
        // decide this test.
        Give(0, 1000);
        // Fungmoor is entered through a button of its own.
        Enter(zone == TrackZone::Fungmoor ? "VillageButton" : "BuildButton");
        ASSERT_EQ(Site().Zone(), zone);
        Play("tap Confirm");
        ASSERT_TRUE(RunUntilEvent("BuilderWelcomeDialogDismissed"));
        Open(0);
        Play("tap BuildWithGems");
        ASSERT_TRUE(RunUntilEvent("FtueFirstBuildSequenceCompleted"));
        Play("tap BuilderBackButton");
        ASSERT_TRUE(RunUntil([] { return IsOn(MenuEnums::menu_main); }));
    }
}

TEST_F(BuilderPageTest, ANewPlayerCanLeaveASiteWhoseFirstBuildingIsTooDear) {
    BeginAfterFirstRun();
    UnlockAllZones();
    SelectedZone::Instance()->MoveTo(TrackZone::Verdmoor);
    Enter();
    Play("tap Confirm");
    ASSERT_TRUE(RunUntil([] { return !Views().empty(); }));
    // Checks the premise: if the tuning made this building affordable, leaving would prove
    // nothing.
    ASSERT_FALSE(Pin(0).Terms().IsAffordable());
    Leave();
}

// The dialog of the back key lets the player open the building's card before the page points at the building's marker.
TEST_F(BuilderPageTest, TheBackKeyAfterTheWelcomeDoesNotBlockTheFirstBuild) {
    BeginAfterFirstRun();
    Enter();
    Play("tap Confirm");
    ASSERT_TRUE(RunUntil([] { return !Views().empty(); }));
    // Escape opens a dialog and Cancel closes it again. The marker is then tapped at once, earlier
    // than the guide expects it.
    Play("key Escape \n 0.5 tap Cancel \n 0.5 tap Pin_UI/Ready");
    ASSERT_TRUE(RunUntilEvent("BuilderWelcomeDialogDismissed"));
    RunSeconds(1);
    Play("tap BuildWithGems");
    EXPECT_TRUE(RunUntilEvent("FtueFirstBuildSequenceCompleted"));
}

TEST_F(BuilderPageTest, ANewPlayerWhoHasSpentTheGemsOfTheWelcomeCanLeaveAndBuildLater) {
    BeginAfterFirstRun();
    Enter();
    Play("tap Confirm");
    RunSeconds(1);
    // Leaves the player in the middle of the first build without the gems for it, and the next
    // boot starts from this state.
    GemStorage::SpendGems(20, "Test", "", {});
    PropertyStore::SaveImmediate();
    ASSERT_TRUE(Boot({"--set", "skip-tutorial=false", "--data", DataFolder()}));
    CloseDialogs();
    Enter();
    Play("tap BuilderBackButton");
    ASSERT_TRUE(RunUntil([] { return IsOn(MenuEnums::menu_main); }));

    // With gems the first build is possible again. He must still be free to leave once before he
    // builds.
    GemStorage::AwardGems(20, "Test");
    Enter();
    Leave();
    Enter();
    Open(0);
    Play("tap BuildWithGems");
    EXPECT_TRUE(RunUntilEvent("FtueFirstBuildSequenceCompleted"));
}

TEST_F(BuilderPageTest, FiveBuildsPayEachRewardOnceAndTheFinishedSiteIsCheapToShow) {
    Begin({"--size", "360x640"});
    Give(100, 1000);
    const int rings = RingStorage::TotalBankedRings(), starRings = RingStorage::TotalStarRings();
    int prices = 0;
    Enter();
    while (!Views().empty()) {
        Open(0);
        // A pin with several variants gets its second one, so that the choice on the card is
        // tested and not just the default.
        if (Views()[0]->Pin()->HasMultipleVariants()) {
            Play("tap Variant Button 1");
            RunSeconds(0.5);
            SavePicture("builder-variants");
        }
        // Read before paying, because the marker is gone afterwards.
        prices += Views()[0]->Pin()->SelectedVariant().gemCost;
        // A failed assertion in Pay returns from Pay alone. Without this macro, the loop would go
        // on with the same marker.
        ASSERT_NO_FATAL_FAILURE(Pay("BuildWithGems"));
    }
    EXPECT_EQ(Pin(3).CurrentVariant(), 1);
    EXPECT_EQ(RingStorage::TotalBankedRings(), rings + 500);
    EXPECT_EQ(XpSystem::XpAmount(), 200);
    EXPECT_EQ(RingStorage::TotalStarRings(), starRings + 5);
    // If the buildings cost 150 gems together, 1000 - 150 + 20 = 870 must be left; the 20 are
    // earned on the way.
    EXPECT_EQ(GemStorage::TotalCount(), 1000 - prices + 20);
    EXPECT_EQ(m_events->Count("ReceivingHappinessBarCharacterReward"), 1);

    SavePicture("builder-finished");
    EXPECT_LE(Shared<Painter>().DrawCalls(), 80);
    // The recorder would add allocations of its own to the measurement, so it is gone until the
    // counting is over.
    m_events.reset();
    RunSeconds(60); // after this time, the lists of running effects have their final capacity
    const AllocationCounter allocations;
    RunSeconds(30);
    EXPECT_EQ(allocations.Count(), 0u);
    m_events.emplace();
    Leave();
    EXPECT_TRUE(PressPlay());
}

TEST_F(BuilderPageTest, OnlyAWatchedVideoBuildsAndNoneLeavesTheCardStuck) {
    Begin();
    Give(100, 0);
    Enter();
    ServiceSettings::rewardedAnswer.Set(ServiceSettings::VideoAnswer::Aborted);
    Open(2);
    Play("tap BuildWithVideo");
    CloseDialogs();
    // The tap beside the card closes it, and the markers come back.
    Play("tap 0.5 0.8");
    ASSERT_TRUE(RunUntilEvent("OnBuilderPinsShow"));
    // The card shows a preview of the building, which must not stay behind as if it had been
    // built.
    EXPECT_FALSE(Pin(2).GetBuilderLocation()->IsPreviewing());
    EXPECT_THAT(Offered(), ElementsAre(0, 1, 2));

    ServiceSettings::rewardedAnswer.Set(ServiceSettings::VideoAnswer::Watched);
    RunSeconds(1);
    Open(2);
    // The video disappears while the card is already open, so the tap must be met with a refusal
    // and not with a wait.
    ServiceSettings::rewardedReady.Set(false);
    Play("tap BuildWithVideo");
    RunFrames(2);
    EXPECT_FALSE(FindTouchPoint("BuildWithVideo")); // the card no longer offers a video
    Play("tap 0.5 0.8");
    ASSERT_TRUE(RunUntilEvent("OnBuilderPinsShow"));

    ServiceSettings::rewardedReady.Set(true);
    RunSeconds(1);
    Open(2);
    Pay("BuildWithVideo");
    // Pin 2 is built, and pin 3 has taken its place among the three on offer.
    EXPECT_THAT(Offered(), ElementsAre(0, 1, 3));
}

TEST_F(BuilderPageTest, MissingGemsAreBoughtWithStarRingsOrThePinStaysUnbuilt) {
    Begin();
    // The building costs 10 gems, so just one is missing.
    Give(1, 9);
    Enter();
    Open(0);
    // Escape declines the offer to buy the missing gem. The gems must stay untouched and the card
    // open, so that he can try again.
    Play("tap BuildWithGems \n 1.5 key Escape");
    RunSeconds(1);
    EXPECT_EQ(GemStorage::TotalCount(), 9);
    ASSERT_EQ(Modes()[0], Mode::Expanded);

    Play("tap BuildWithGems");
    RunSeconds(1);
    Pay("Confirm");
    // One gem is bought and the whole price is paid: 9 + 1 - 10 = 0.
    EXPECT_EQ(GemStorage::TotalCount(), 0);
    EXPECT_THAT(Offered(), ElementsAre(1, 2, 3));
}

TEST_F(BuilderPageTest, APinWithoutAnimalsDoesNotHoldThePlayer) {
    Begin();
    Give(1, 10);
    // With its animals switched off, the pin has nobody to celebrate. The page must not wait for
    // them.
    for (const auto& animal : Pin(0).GetObject().FindAllBelow<AnimalFriendBuilder>(Include::Inactive))
        animal->GetObject().SetActive(false);
    Enter();
    // Kept from before the card opens, to show that the camera returns to the full view after the
    // build.
    const float wholeView = Camera::Main()->FieldOfView();
    Open(0);
    Pay("BuildWithGems");
    EXPECT_EQ(Happiness().GetHappiness(), 0);
    EXPECT_NEAR(Camera::Main()->FieldOfView(), wholeView, 0.1);
    Leave();
}

TEST_F(BuilderPageTest, ASaveFromTheCloudClosesTheCardAndOffersItsOwnPins) {
    Begin();
    Give(100, 100);
    PropertyStore::SaveImmediate();
    // Holds the state before the build, so loading it later takes the finished building back.
    const std::string earlier = PropertyStore::GetSaveContentsString();
    Enter();
    Open(0);
    Pay("BuildWithGems");
    // The card of another pin is open when the save arrives, and it must close, since its pin may
    // no longer be on offer.
    Open(2);
    ASSERT_TRUE(PropertyStore::ProcessSaveString(earlier));
    RunSeconds(3);
    ASSERT_THAT(Modes(), ElementsAre(Mode::Normal, Mode::Normal, Mode::Normal));
    // The marker must point to a pin of the current site and not to one from before the save was
    // loaded.
    EXPECT_EQ(Views()[0]->Pin(), Site().Pins()[0]);
    Play("tap NextZone");
    // Also shows that the arrows work again after the card was closed from outside.
    EXPECT_TRUE(RunUntil([] { return MenuStack::GetCurrentPageEnum() == MenuEnums::menu_locked_zone; }));
}

TEST_F(BuilderPageTest, TheHappinessBarCanDimThePage) {
    Begin();
    Enter();
    const Image& dimmer = Scene::FindByName("Dimmer")->Get<Image>();
    EXPECT_EQ(dimmer.Alpha(), 0);
    QVCoroutine::Start(HappinessBar::Instance()->ActivateDimmer());
    RunSeconds(1.1);
    // Compared exactly, so the animation has to end on its final value and not just near it.
    EXPECT_EQ(dimmer.Alpha(), 0.25f);
}

TEST_F(BuilderPageTest, ATappedAnimalAnswersOnThisPageAlone) {
    Begin();
    Pin(0).Build(0);
    // Gives the animal time to appear and to finish its entrance.
    RunSeconds(8);
    const AnimalFriend& animal = *Pin(0).GetObject().FindBelow<AnimalFriend>();
    const auto answers = [&] {
        // Aims one unit above the animal's position, so that the tap meets its body.
        TapAt(Camera::Main()->WorldToScreen(animal.GetObject().Position() + Direction::up));
        return animal.CurrentAnimationType() == AnimalFriendAnimationType::Interaction;
    };
    Enter();
    EXPECT_TRUE(answers());
    Leave();
    // The answer to the first tap must be over, or the last check would still see that animation.
    RunSeconds(2);
    EXPECT_FALSE(answers());
}

TEST_F(BuilderPageTest, APinOfAZoneHighUpIsLookedAtFromItsOwnHeight) {
    Begin({"--size", "324x720"});
    UnlockTwoZones();
    EventDispatch::GenerateEvent("OnZoneRevealed", TrackZone::Temple);
    AnimalFriendManager::Instance()->Storage().AlterAnimalCount(AnimalFriendType::Clukka, 100);
    Enter();
    Play("tap NextZone");
    ASSERT_TRUE(RunUntilEvent("ZoneChangeCompleted"));
    RunSeconds(1);
    ASSERT_EQ(Site().Zone(), TrackZone::Temple);
    SavePicture("builder-narrow");
    // The position before the card opens. The camera may turn or zoom for a pin, but it must not
    // move from here.
    const Vector3 eye = Camera::Main()->GetObject().Position();
    Open(0);
    SavePicture("builder-temple");
    EXPECT_LT(Distance(Camera::Main()->GetObject().Position(), eye), 0.1f);
    Play("key Escape");
    ASSERT_TRUE(RunUntilEvent("OnBuilderPinsShow"));
    Leave();
    // Leaving from another zone brings the player back to the zone he had selected before.
    EXPECT_EQ(Site().Zone(), TrackZone::Saltmere);
    EXPECT_TRUE(PressPlay());
}

TEST_F(BuilderPageTest, TheMarkersStayAboveTheirPlacesWhenTheWindowIsTurned) {
    Begin({"--size", "360x640"});
    Enter();
    ASSERT_FALSE(Views().empty());
    // First a wide window and then a very narrow one, so that the projection changes in both
    // directions.
    for (const Vector2& size : {Vector2(640, 360), Vector2(300, 800)}) {
        Window::SetSize(int(size.x), int(size.y));
        RunSeconds(1);
        for (const Ref<BuilderPin_UI>& view : Views()) {
            const Vector2 place(Camera::Main()->WorldToScreen(view->Pin()->UIPinWorldPos()));
            // The marker's origin may be less than one pixel away from the projected place of its
            // pin.
            EXPECT_LT(glm::distance(Rectangle::Of(*view).LocalToScreen({}), place), 1);
        }
    }
}

TEST_F(BuilderPageTest, WithoutItsBundleTheSiteIsEmptyAndNobodyWaitsForIt) {
    const ExpectedErrors errors;
    Launch();
    // The bundle must be lost after the launch but before the menu, since the boot would otherwise
    // have loaded it.
    LoseBundle("zoneassets_saltmere");
    ASSERT_TRUE(ReachMenu());
    Enter();
    EXPECT_THAT(errors.Texts(), Contains(HasSubstr("Failed to load Bundle Group with Group ID: zoneassets_saltmere")));
    // The page opens without a manager of pins, so code that runs on it has to cope with that.
    EXPECT_TRUE(BuilderPinManager::IsNull());
    Leave();
    EXPECT_TRUE(PressPlay());
}

TEST_F(BuilderPageTest, ANewPlayerWithoutASiteCanLeave) {
    const ExpectedErrors errors;
    BeginAfterFirstRun();
    // The first session still had the bundle. This launch continues with its data folder, and only
    // now is the site missing.
    Launch({"--set", "skip-tutorial=false", "--data", DataFolder()});
    LoseBundle("zoneassets_saltmere");
    ASSERT_TRUE(ReachMenu());
    CloseDialogs();
    Enter();
    // Checks the premise that the guide still wants the first build, which is impossible here and
    // must not block the way out.
    ASSERT_FALSE(FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild));
    Leave();
}

TEST_F(BuilderPageTest, EachZoneIsRevealedWithoutATrackAndItsSiteCanBeFinished) {
    Begin({"--size", "360x640"});
    UnlockAllZones();
    Enter();
    std::vector<TrackZone> zones;
    for (int index = 0; index < zoneCount; ++index)
        if (TrackZone(index) != TrackZone::Fungmoor) zones.push_back(TrackZone(index));
    // Visited last, because after Fungmoor, the button NextZone leads back to the first zone.
    zones.push_back(TrackZone::Fungmoor);
    for (const TrackZone zone : zones) {
        SCOPED_TRACE(NameOf(zone));
        // The first zone is already selected and needs no step. Fungmoor is revealed by an event
        // of its own, and the others through the arrow and the button of the locked zone.
        if (zone == TrackZone::Fungmoor) EventDispatch::GenerateEvent("TakeoverZoneReveal", zone);
        else if (zone != zones.front()) Play("tap NextZone \n 2 tap RevealButton");
        RunSeconds(5);
        ASSERT_TRUE(IsOn(MenuEnums::menu_builder));
        ASSERT_EQ(Site().Zone(), zone);
        // No track may be laid while the page shows a site.
        EXPECT_THAT(TrackGenerator::Instance()->Chain().Pieces(), testing::IsEmpty());
        SavePicture(fmt::format("builder-site-{}-before", int(zone)));

        while (!Site().ActivePins().empty()) Site().ActivePins().front()->Build(0);
        // Lets the animals appear and the rewards run out before the dialogs are closed and the
        // zone is judged.
        RunSeconds(20);
        CloseDialogs();
        EXPECT_TRUE(Happiness().CurrentZoneCompleted());
        SavePicture(fmt::format("builder-site-{}-after", int(zone)));
        EXPECT_LE(Shared<Painter>().DrawCalls(), 80);
    }
}

TEST_F(BuilderPageTest, EveryWayOutLaysTheTrackAgain) {
    // The page removes the track, so whichever way the player leaves, it must be laid again before
    // he can run.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"back", [&] { Play("key Escape"); }},
        {"from a locked zone", [&] { Play("tap NextZone \n 2 key Escape"); }},
        {"a reset", [] { AppModes::RequestReset(AppMode::Menu); }},
        {"home from the store",
         [&] {
             // Goes through a third page, so the main menu is not entered straight from the
             // builder.
             MenuStack::MoveToPage(MenuEnums::menu_store_rings);
             RunSeconds(1);
             MenuStack::MoveToPage(MenuEnums::menu_main);
         }},
    };
    for (const auto& [name, leave] : ways) {
        SCOPED_TRACE(name);
        // A fresh start for each way, so that a track missing after one of them cannot spoil the
        // next.
        Begin();
        Enter();
        leave();
        ASSERT_TRUE(
            RunUntil([] { return IsOn(MenuEnums::menu_main) && TrackGenerator::Instance()->IsTrackGenerated(); }));
        // Pressing play after a short wait shows that the new track can really be used.
        RunSeconds(2);
        EXPECT_TRUE(PressPlay());
    }
}

TEST_F(BuilderPageTest, TheAnimalsOfTheNextZoneKnowTheirTricksToo) {
    Begin();
    UnlockTwoZones();
    EventDispatch::GenerateEvent("OnZoneRevealed", TrackZone::Temple);
    // Built before the page is entered, so the animal already lives in the first zone when the
    // zones change.
    Pin(0).Build(0);
    Enter();
    CloseDialogs();
    // Goes to the next zone and back, so the animals of the first zone have to be set up a second
    // time.
    for (const std::string_view arrow : {"tap NextZone", "tap PreviousZone"}) {
        Play(std::string(arrow));
        RunSeconds(4);
    }
    ASSERT_EQ(Site().Zone(), TrackZone::Saltmere);
    // One animal with such clips is enough, since not each of them needs to have a trick.
    EXPECT_TRUE(std::ranges::any_of(Pin(0).ActiveAnimalFriends(), [](const Ref<AnimalFriendBuilder>& place) {
        return place->GetAnimalFriend()->HasAdditionalAnimationClipChances(AnimalFriendAnimationType::Action);
    }));
}
