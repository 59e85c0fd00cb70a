/*
 * Checks moves between menu pages: the stack that leads back, the overlays of each page, the back
 * key and changes of the app mode. Enter() and Go() start a change and then run two frames,
 * because the old page is hidden at once but the new one appears a frame later. Tests that look at
 * a change halfway call MenuStack directly and run the frames themselves.
 */
#include "common/AppModes.h"
#include "common/ui/buttons/QVButton.h"
#include "shell/openers/ShowMenu.h"
#include "shell/stacks/ScreensTest.h"

using enum MenuEnums;
using testing::ElementsAre;

namespace {

class MenuStackTest : public ScreensTest {
protected:
    // The screens below are members and so are built before this body runs; they must exist when
    // the menu starts.
    MenuStackTest() { Enter(AppMode::Menu); }

    void Enter(AppMode mode) {
        EventDispatch::GenerateEvent("StartGameState", mode);
        RunFrames(2);
    }
    void Go(MenuEnums page, bool replace = false) {
        MenuStack::MoveToPage(page, replace);
        RunFrames(2);
    }

    OverlayRoot& m_bar = MakeScreen<OverlayRoot>("identifier: Bar");
    OverlayRoot& m_zones = MakeScreen<OverlayRoot>("identifier: Zones");
    MenuRoot& m_main = MakeScreen<MenuRoot>("enumID: menu_main, OverlaysEnabled: [Bar, Zones]");
    MenuRoot& m_options = MakeScreen<MenuRoot>("enumID: menu_options, OverlaysEnabled: [Bar]");
    MenuRoot& m_credits = MakeScreen<MenuRoot>("enumID: menu_credits");
    MenuRoot& m_pause = MakeScreen<MenuRoot>("enumID: menu_pause");
    DialogRoot& m_quit = MakeScreen<DialogRoot>("identifier: Quit");
};

}

TEST(MenuEnums, KeepTheNumbersThatTheServerKnows) {
    EXPECT_EQ(int(menu_main), -2003254571);
    EXPECT_EQ(engine::NameOf(MenuEnums(1239052381)), "menu_store_rings");
}

TEST_F(MenuStackTest, HidesAtOnceShowsAFrameLaterAndKeepsSharedOverlays) {
    int barShown = 0;
    m_bar.OnShow().Add(m_bar, [&] { ++barShown; });
    // Drops the events of the fixture's own entry into the menu.
    m_events.Clear();

    MenuStack::MoveToPage(menu_options);
    MenuStack::MoveToPage(menu_credits); // ignored, because a transition has begun
    EXPECT_TRUE(MenuStack::IsTransitioning());
    // The bar belongs to both pages, so it stays while the zones go. It is never shown anew on the
    // way there and back, hence the count of 0 at the end.
    EXPECT_TRUE(m_main.IsHidden() && m_options.IsHidden() && m_zones.IsHidden() && m_bar.IsShowing());
    RunFrames(1);
    EXPECT_TRUE(m_options.IsShowing());
    EXPECT_EQ(MenuStack::GetMenuShown(), "menu_options");

    PressBack();
    RunFrames(1);
    EXPECT_THAT(m_events.Lines(), ElementsAre("MenuLeavingPage menu_main", "MenuEnteringPage menu_options",
                                              "MenuLeavingPage menu_options", "MenuEnteringPage menu_main"));
    EXPECT_TRUE(m_main.IsShowing() && m_zones.IsShowing());
    EXPECT_EQ(barShown, 0);
}

TEST_F(MenuStackTest, KeepsTheWayBack) {
    const struct {
        MenuEnums wanted;
        bool replace;
        MenuEnums current;
        int depth;
    } steps[] = {
        {menu_main, true, menu_main, 1}, // is the current page already
        {menu_options, false, menu_options, 2}, {menu_credits, false, menu_credits, 3},
        {menu_options, false, menu_options, 2}, // goes back, because this page is already in the stack
        {menu_credits, true, menu_credits, 2},  {none, false, menu_main, 1}, // `none` goes back by one page
    };
    // The steps build on each other. Going back to options drops credits from the stack; replacing
    // options by credits then leaves main and credits, a depth of 2.
    for (const auto& step : steps) {
        Go(step.wanted, step.replace);
        EXPECT_EQ(MenuStack::GetCurrentPageEnum(), step.current) << ToText(step.wanted);
        EXPECT_EQ(MenuStack::GetMenuStackCount(), step.depth) << ToText(step.wanted);
    }
}

TEST_F(MenuStackTest, ADownloadedPictureOpensAPageOnlyWhenItIsPressed) {
    Object& picture = Object::Make("Picture");
    picture.MarkDownloaded();
    AddAuthored<ShowMenu>(picture, "{ enumID: menu_options }").Show();
    // Calling Show() directly does nothing on a downloaded object, while the same method called by
    // a button press goes through.
    EXPECT_FALSE(MenuStack::IsTransitioning());
    AddAuthored<QVButton>(picture, "{ onClick: Show }").Press();
    EXPECT_TRUE(MenuStack::IsTransitioning());
}

TEST_F(MenuStackTest, BackOnTheLastPageAsksWhetherToQuit) {
    PressBack();
    PressBack(); // the quit dialog gets this key press, so no second dialog opens
    EXPECT_TRUE(m_quit.IsShowing() && m_main.IsShowing());
    // The dialog on the screen counts too, so 1 means that the second press queued nothing.
    EXPECT_EQ(DialogStack::QueueSize(), 1);
}

TEST_F(MenuStackTest, EachModeStartsOnItsPageUnlessAnotherIsRequestedOnce) {
    Enter(AppMode::Game);
    EXPECT_EQ(MenuStack::GetMenuShown(), "");
    EXPECT_FALSE(OverlaySystem::Instance().IsOverlayOpened());

    MenuStack::SetRequestPageEnum(menu_credits);
    Enter(AppMode::PauseMenu);
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), menu_credits);
    // A new request counts even when the same mode is entered again. The stack starts afresh, so
    // credits isn't kept underneath.
    MenuStack::SetRequestPageEnum(menu_options);
    Enter(AppMode::PauseMenu);
    EXPECT_TRUE(m_options.IsShowing() && m_credits.IsHidden());
    EXPECT_EQ(MenuStack::GetMenuStackCount(), 1);

    Enter(AppMode::Game);
    Enter(AppMode::PauseMenu);
    // The earlier request has been used up, so the mode starts on its own page again.
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), menu_pause);
}

TEST_F(MenuStackTest, GoesOnAfterAPageHasFailedToShow) {
    m_options.OnShow().Add([] { throw std::runtime_error("broken page"); });
    {
        // Ends before the next move, so the expected error is tied to the broken page.
        const ExpectedErrors expected;
        Go(menu_options);
    }
    Go(menu_credits);
    EXPECT_TRUE(m_credits.IsShowing());
}

TEST_F(MenuStackTest, TheCrossPromotionKeepsTheBackKeyUntilTheFrameAfterItsEnd) {
    // Gives the back key a page to leave; on the last page it would ask about quitting instead of
    // starting a transition.
    Go(menu_options);
    MenuStack::KVXPromoShown();
    PressBack();
    MenuStack::KVXPromoClosed();
    // This is still the frame in which the promotion ended, so a key press meant for the promotion
    // can't also leave the page.
    PressBack();
    EXPECT_FALSE(MenuStack::IsTransitioning());
    RunFrames(1);
    PressBack();
    EXPECT_TRUE(MenuStack::IsTransitioning());
}

TEST_F(MenuStackTest, APageThatNoSceneHasIsNamedAndLeadsBack) {
    Go(menu_options);
    const ExpectedErrors errors;
    Go(menu_stats);
    // The way back ends at the main page, not at the options page where the move began.
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), menu_main);
    EXPECT_THAT(errors.Texts(), testing::Contains(testing::HasSubstr("menu_stats")));
}

TEST_F(MenuStackTest, ASecondPageOfOneIdIsRefused) {
    const ExpectedErrors expected;
    MakeScreen<MenuRoot>("enumID: menu_options");
    Go(menu_options);
    // The page that was registered first keeps the id.
    EXPECT_TRUE(m_options.IsShowing());
}
