#include "app/modes/GameState.h"
#include "menus/mainmenu/FrontEndTest.h"
#include "play/OpenScreen.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/MenuSceneRegistrar.h"
#include "support/AllocationCounter.h"

// Tests all pages together, by touches and the back key.
namespace {

class WholeMenuTest : public FrontEndTest {
protected:
    // Returns to the main menu with the back key, or with the buttons "Decline" and "Home". Fails if the player gets
    // stuck on a page.
    [[nodiscard]] bool GoHome() {
        for (int presses = 0; presses < 60; ++presses) {
            if (IsFreeOn(menu_main)) return true;
            const bool isHome = IsOn(menu_main) && !DialogStack::IsDialogShown();
            if (!isHome && !m_hand.Tap("DeclineButton") && !m_hand.Tap("HomeButton")) Back();
            RunSeconds(0.7);
        }
        ADD_FAILURE() << "stuck on " << MenuStack::GetMenuShown() << " under '" << DialogStack::GetDialogShown() << "'";
        return false;
    }
    [[nodiscard]] bool Visit(std::string_view button, MenuEnums page) {
        if (!Tap(button) || !Reach(page)) return false;
        RunSeconds(0.5);
        return GoHome();
    }
    [[nodiscard]] bool RunAndDie() {
        if (!PressPlay() || !RunUntil([] { return Zolt::Tracker()->PastStartLine(); })) return false;
        EventDispatch::GenerateEvent("InstantDeath");
        return RunUntilEvent("OnZoltDeath") && GoHome();
    }
};

TEST_F(WholeMenuTest, TwentyRoundsLeaveNothingBehind) {
    // Show the starter pack before anything is counted. It appears by itself after some runs, and adds listeners when
    // it is first shown.
    DialogStack::ShowDialog("s_dialog_starter_pack");
    RunSeconds(1);
    ASSERT_TRUE(GoHome());

    int listeners = 0;
    for (int round = 1; round <= 20; ++round) {
        SCOPED_TRACE(fmt::format("round {}", round));
        ASSERT_TRUE(Visit("BuildButton", menu_builder));
        ASSERT_TRUE(Visit("HeroesButton", menu_character_screen));
        ASSERT_TRUE(Visit("ShopButton", menu_store_rings));
        ASSERT_TRUE(Visit("RewardsButton", menu_rewards));
        ASSERT_TRUE(RunAndDie());
        RunSeconds(1);
        ASSERT_TRUE(GoHome());
        if (round == 1) listeners = EventDispatch::RegistrationCount();
    }
    EXPECT_EQ(EventDispatch::RegistrationCount(), listeners);
    EXPECT_EQ(MenuStack::GetMenuStackCount(), 1);
}

TEST_F(WholeMenuTest, TheCurtainOpensOnTheWayHomeBeforeTheMenuComes) {
    m_events->Clear();
    ASSERT_TRUE(RunAndDie());
    EXPECT_THAT(m_events->Lines({"OnGameOverMainMenuTransitionStart", "GameOverFlowEnd", "MainMenuActive"}),
                testing::ElementsAre("OnGameOverMainMenuTransitionStart", "GameOverFlowEnd", "MainMenuActive"));
}

TEST_F(WholeMenuTest, TheBackKeyLeadsHomeFromEveryPageOfTheMenus) {
    for (const MenuEnums page :
         {menu_options, menu_credits, menu_stats, menu_leaderboard, menu_newsfeed, menu_email_registration,
          menu_boosters, menu_character_screen, menu_store_rings, menu_rewards, menu_builder}) {
        MenuStack::MoveToPage(page);
        RunSeconds(1.5);
        ASSERT_TRUE(IsOn(page)) << NameOf(page);
        Back();
        ASSERT_TRUE(Reach(menu_main)) << NameOf(page);
    }
}

TEST_F(WholeMenuTest, TheBackKeyClosesEveryDialog) {
    // The back key can't close these dialogs, because they need an answer.
    const std::set<std::string> questions{"Cloud Conflict Dialog", "Cloud Conflict Confirmation Dialog",
                                          "Player Consent Dialog", "Player Consent Dialog Optout", "No Network Dialog"};
    for (const std::string& id : std::vector(DialogStack::DialogPageIDs())) {
        if (questions.contains(id)) continue;
        OpenScreen(DialogStack::Instance()->FindDialog(id));
        RunSeconds(1);
        EXPECT_TRUE(GoHome()) << id;
    }
}

TEST_F(WholeMenuTest, APageAtRestAllocatesNothing) {
    for (const MenuEnums page : {menu_main, menu_options, menu_stats, menu_leaderboard, menu_boosters,
                                 menu_character_screen, menu_store_rings, menu_rewards, menu_builder}) {
        MenuStack::MoveToPage(page);
        RunSeconds(4);
        m_events.reset(); // ends the event log, whose own allocations would be counted
        const AllocationCounter allocations;
        RunFrames(300);
        EXPECT_EQ(allocations.Count(), 0u) << NameOf(page);
        ASSERT_TRUE(GoHome());
    }
}

}
