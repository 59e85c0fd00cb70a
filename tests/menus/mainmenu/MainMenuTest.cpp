#include "common/messages/schema/FeatureMessages.h"
#include "common/ui/buttons/QVButton.h"
#include "engine/animation/ClipPlayer.h"
#include "menus/liveevents/InterstitialManager.h"
#include "menus/mainmenu/FrontEndTest.h"
#include "menus/mainmenu/MainMenuAlerts.h"
#include "menus/mainmenu/MainMenuBackgroundController.h"
#include "menus/mainmenu/NewContentManager.h"
#include "menus/mainmenu/VriskPromoHandler.h"
#include "menus/promotions/crosspromo/KVXPromoUI_LaunchButton.h"
#include "menus/results/RescuedAnimal.h"
#include "menus/toasts/ToastUI.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/missions/MissionSystem.h"
#include "progress/wallets/RingStorage.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/OverlaySystem.h"
#include "support/LiveEvents.h"
#include "support/Reports.h"

namespace {

using testing::ElementsAre;

class MainMenuTest : public FrontEndTest {
protected:
    static CallToActionController& Calls() { return In<CallToActionController>(menu_main); }
    static Object& Toasts() { return OverlaySystem::Instance().FindOverlayRoot(ToastOverlay::OverlayID)->GetObject(); }
    static bool AToastShows() { return bool(Toasts().FindBelow<ToastUI>()); }
    static std::string RewardBadge() {
        const Object& badge = *Find(Element(menu_main, "RewardsButton"), "Badge");
        return badge.Active() ? TextIn(badge) : "";
    }

    static void FindCards() {
        for (const char* id : {"Ottel", "Scutt", "Nubbs"})
            ProcessManager::GetSystem<CharacterCardSystem>()->AddCardsToPlayerInventory(id, 3, "CollectedInRun", false);
    }
    // Gives the player the results of a good run: cards of three characters, both missions and two kinds of animals.
    static void EndAGoodRun() {
        FindCards();
        using enum StatListener::StatType;
        for (int i = 0; i < 1000 && MissionSystem::Instance().GetCompletedMissionCount() < 2; ++i) {
            StatListener::InvokeStat(RunDistance, 10.0f);
            StatListener::InvokeStat(CollectRings, 10);
        }
        for (const AnimalFriendType type : {AnimalFriendType::Tweelo, AnimalFriendType::Clukka})
            const_cast<AnimalFriendStorageElement*>(
                AnimalFriendManager::Instance()->Storage().GetAnimalFriendStorageElement(type))
                ->Increase();
        PlayerStats::IncreaseStat(PlayerStats::StatNames::NumberOfRuns_Session, 1);
    }
    void ComeHomeFromAGoodRun() {
        MenuStack::MoveToPage(menu_credits);
        RunFrames(2);
        EndAGoodRun();
        m_events->Clear();
        MenuStack::MoveToPage(menu_main);
        ASSERT_TRUE(RunUntilEvent("MainMenuActive"));
    }
};

TEST_F(MainMenuTest, ToastsWhatARunHasBroughtOnceAndInOrder) {
    ComeHomeFromAGoodRun();
    RunFrames(3);
    EXPECT_FALSE(AToastShows());
    RunFrames(3);
    EXPECT_TRUE(AToastShows());

    for (const char* badge : {"", "1", "2"}) {
        ASSERT_TRUE(RunUntilEvent("ToastParticlesEnd"));
        EXPECT_EQ(RewardBadge(), badge);
        EXPECT_FALSE(Calls().IsPlaying());
    }
    ASSERT_TRUE(RunUntilEvent("ToastsFinished"));
    EXPECT_THAT(m_events->Lines({"ToastParticlesEnd"}),
                ElementsAre("ToastParticlesEnd Card", "ToastParticlesEnd Mission", "ToastParticlesEnd Mission",
                            "ToastParticlesEnd Animal"));
    EXPECT_EQ(RewardBadge(), "2");

    Arrive();
    RunSeconds(1);
    EXPECT_FALSE(AToastShows());
}

TEST_F(MainMenuTest, TheFirstToastWaitsForAllDialogs) {
    const std::string_view dialogs[] = {"Controls Review Dialog", "New Content Dialog"};
    for (const std::string_view dialog : dialogs)
        ProcessManager::GetSystem<InterstitialManager>()->RequestLocalInterstitial(dialog, {}, menu_main, 0);
    ComeHomeFromAGoodRun();
    for (const std::string_view dialog : dialogs) {
        ASSERT_TRUE(RunUntil([&] { return DialogStack::GetDialogShown() == dialog; }));
        RunSeconds(0.5);
        EXPECT_FALSE(AToastShows());
        DialogStack::HideDialog();
    }
    EXPECT_TRUE(RunUntil(&AToastShows));
}

TEST_F(MainMenuTest, ToastsThatWereLeftDoNotDisturbTheNext) {
    // Leave the menu once while the toasts wait for a dialog, and once while their cards are flying.
    for (const bool underDialog : {true, false}) {
        ComeHomeFromAGoodRun();
        if (underDialog) DialogStack::ShowDialog("Controls Review Dialog");
        RunSeconds(1.5);
        EXPECT_EQ(AToastShows(), !underDialog);
        MenuStack::MoveToPage(menu_credits);
        if (underDialog) DialogStack::HideDialog();
        RunFrames(2);
        EXPECT_FALSE(AToastShows());
    }

    FindCards();
    m_events->Clear();
    MenuStack::MoveToPage(menu_main);
    ASSERT_TRUE(RunUntilEvent("ToastsFinished"));
    EXPECT_THAT(m_events->Lines({"ToastParticlesEnd", "ToastsFinished"}),
                ElementsAre("ToastParticlesEnd Card", "ToastsFinished"));
}

TEST_F(MainMenuTest, AnAnimalFriendOfTwoZonesIsListedOnce) {
    // After the zone of live events come Saltmere and Temple. Give Temple's place to a second Saltmere.
    *ProgressionManager::GetUnlockableProgression(2) = *ProgressionManager::GetUnlockableProgression(1);
    ProgressionManager::Instance()->SetEventZoneAvailable(TrackZone::Fungmoor, true);
    EndAGoodRun();
    ToastController toasts;
    toasts.Initialise({}, {}, {});
    EXPECT_THAT(toasts.GetAnimalsRequiringToast(), ElementsAre(AnimalFriendType::Tweelo));

    MenuStack::MoveToPage(menu_animal_screen);
    ASSERT_TRUE(RunUntil([] { return IsOn(menu_animal_screen); }));
    std::vector<AnimalFriendType> shown;
    for (const Ref<RescuedAnimal> animal : Page(menu_animal_screen)->GetObject().FindAllBelow<RescuedAnimal>())
        shown.push_back(animal->Type());
    EXPECT_THAT(shown, ElementsAre(AnimalFriendType::Snoof, AnimalFriendType::Tweelo));
}

TEST_F(MainMenuTest, AButtonCallsOnlyAfterItWasPassedOverForThreeRuns) {
    SetRuns(10);
    EndAGoodRun();
    In<MainMenuAlerts>(menu_main).RefreshAllAlerts(true);
    Restart();
    const ClipPlayer& wiggle = Find(Element(menu_main, "RewardsButton"), "Call")->Get<ClipPlayer>();
    for (const int runs : {11, 12, 13}) {
        while (DialogStack::IsDialogShown()) DialogStack::HideDialog();
        SetRuns(runs);
        In<MainMenuAlerts>(menu_main).RefreshAllAlerts(true);
        EXPECT_EQ(RunUntil([&] { return const_cast<ClipPlayer&>(wiggle).IsPlayingAny(); }, 8), runs == 13) << runs;
    }
    // Leave the menu in the middle of the animation.
    RunSeconds(0.3);
    EXPECT_NE(wiggle.GetObject().LocalScale(), Vector3(1));
    Arrive();
    EXPECT_EQ(wiggle.GetObject().LocalScale(), Vector3(1));
}

TEST_F(MainMenuTest, TheMarksAreRightAfterADialogAndAfterAPause) {
    const Object& upgrades = *Find(Element(menu_main, "HeroesButton"), "Badge");
    const Object& freeSpin = *Find(Element(menu_main, "RewardsButton"), "Mark");
    EXPECT_FALSE(upgrades.Active());
    RingStorage::AwardRings(100'000, "test");
    Back(); // asks whether to quit
    RunSeconds(0.5);
    Back();
    RunSeconds(0.5);
    EXPECT_TRUE(upgrades.Active());

    EXPECT_TRUE(freeSpin.Active());
    World::SetFocus(false);
    World::SetPaused(true);
    RunFrames(1);
    World::SetPaused(false);
    World::SetFocus(true);
    RunSeconds(5);
    EXPECT_TRUE(freeSpin.Active());
}

TEST_F(MainMenuTest, ReportsEachOfTheFirstReturnsOnce) {
    const auto reports = [] { return std::ranges::count(ValuesOf(Reports("ftue"), "ftue_step"), "Return to Menu"); };
    Arrive();
    EXPECT_EQ(reports(), 1);
    Restart();
    EXPECT_EQ(reports(), 1);
}

TEST_F(MainMenuTest, TellsAReturningPlayerOnceWhatIsNew) {
    Restart({{std::string(NewContentManager::LastViewContentVersion), "7.5.0"}}, /*skipTutorial=*/false);
    EXPECT_EQ(DialogStack::GetDialogShown(), NewContentManager::NewContentDialogID);
    Back();
    ASSERT_TRUE(Reach(menu_main));
    Arrive();
    EXPECT_FALSE(DialogStack::IsDialogShown());
    Restart({}, /*skipTutorial=*/false);
    EXPECT_FALSE(DialogStack::IsDialogShown());
}

TEST_F(MainMenuTest, TheCrossPromotionOpensAfterTheToastsAndHoldsTheBackKey) {
    const GameData& tuning = ProcessManager::GetSystem<VriskServer>()->GetGameData();
    const_cast<GameData_CrossPromotionDialog&>(tuning.CrossPromotionDialog())
        .Derive({GameServerAPI::ConditionalHandlerData{.selectedOptions =
                                                           std::vector<GameServerAPI::ConditionalHandlerOptions>()}});
    VriskPromoHandler& handler = *Scene::FindFirst<VriskPromoHandler>();
    int opened = 0;
    Object& button = Element(menu_main, "MoreGamesButton");
    // This component would hide the button, because there are no games to promote.
    button.Parent()->Get<KVXPromoUI_LaunchButton>().SetEnabled(false);
    button.SetActive(true);
    button.Get<QVButton>().OnClick().Add(handler, [&] {
        ++opened;
        handler.OnShowFullScreenView({});
    });

    ComeHomeFromAGoodRun();
    ASSERT_TRUE(RunUntilEvent("ToastParticlesEnd"));
    EXPECT_EQ(opened, 0);
    ASSERT_TRUE(RunUntilEvent("ToastsFinished"));
    RunSeconds(1);
    EXPECT_EQ(opened, 1);

    for (const bool isOpen : {true, false}) {
        if (!isOpen) handler.OnCloseFullScreenView();
        RunFrames(1);
        Back();
        RunSeconds(0.5);
        EXPECT_EQ(DialogStack::IsDialogShown(), !isOpen) << "the question whether to quit";
    }
}

TEST_F(MainMenuTest, AnEventWithoutABackgroundLeavesTheUsualOne) {
    StartEvent({"bare", {GameServerAPI::EventEffectMainMenuBackground{}}});
    ASSERT_TRUE(RunUntil(&ZoneTransitionOverlay::IsActive));
    EXPECT_TRUE(Reach(menu_main));
}

TEST_F(MainMenuTest, TheHeroOfANewBackgroundCanBeTouchedOnlyOnTheMainMenu) {
    const auto takesTouches = [] { return Scene::FindByName("HeroButton")->Get<QVButton>().Enabled(); };
    MenuStack::MoveToPage(menu_credits);
    ASSERT_TRUE(Reach(menu_credits));
    StartEvent({"bare", {GameServerAPI::EventEffectMainMenuBackground{}}});
    RunFrames(2);
    EXPECT_FALSE(takesTouches());
    MenuStack::MoveToPage(menu_main);
    ASSERT_TRUE(Reach(menu_main));
    EXPECT_TRUE(takesTouches());

    RemoveEvent("bare");
    ASSERT_TRUE(RunUntil(&ZoneTransitionOverlay::IsActive) && Reach(menu_main));
    EXPECT_TRUE(takesTouches());
}

TEST_F(MainMenuTest, ANewBackgroundIsUnveiledOnceNoDialogHidesIt) {
    StartEvent({"bare", {GameServerAPI::EventEffectMainMenuBackground{}}});
    ASSERT_TRUE(RunUntil(&ZoneTransitionOverlay::IsActive));
    DialogStack::ShowDialog("Boosters Help");
    RunSeconds(3);
    EXPECT_TRUE(ZoneTransitionOverlay::IsActive() && !ZoneTransitionOverlay::IsOpening());
    DialogStack::HideDialog();
    EXPECT_TRUE(Reach(menu_main));
}
}
