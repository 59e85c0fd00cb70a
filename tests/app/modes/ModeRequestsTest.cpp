/*
 * Drives a booted game through two changes of the AppMode in quick succession and checks that it
 * settles. The table of requests is crossed with itself and with the moments at which the second
 * request comes. A fresh run starts before each combination, and ExpectRest then waits until
 * IsAtRest holds. A separate test shows an advert during a restart and expects the new run to be
 * paused.
 */
#include "app/modes/GameState.h"
#include "services/adverts/QVAdvertisement.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/MenuStack.h"
#include "support/BootedGameTest.h"

using Mode = AppMode;

namespace {

void ShowAdvert() {
    QVAdvertisement::Instance().GetAdCallback().FireOnShown(AdProviderType::Stub, AdFormatType::Interstitial);
}
void HideAdvert() {
    QVAdvertisement::Instance().GetAdCallback().FireOnHidden(AdProviderType::Stub, AdFormatType::Interstitial);
}

// Everything that changes the AppMode. `leadsTo` is the mode in which a slow change must end.
constexpr struct {
    const char* name;
    void (*ask)();
    // Left empty where several ends are acceptable: the test then demands only that the game comes
    // to rest.
    std::optional<Mode> leadsTo = {};
} requests[] = {
    {"quit", [] { AppModes::RequestReset(Mode::Menu, AppModes::IsRacing()); }, Mode::Menu},
    {"restart", [] { AppModes::RequestReset(Mode::Game, AppModes::IsRacing()); }, Mode::Game},
    {"end of the run", [] { AppModes::RequestGameOver(false); }, Mode::PauseMenu},
    {"offer of a revive", [] { AppModes::RequestGameOver(true); }},
    {"pause", [] { AppModes::RequestMode(Mode::PauseMenu); }},
    {"resume", [] { AppModes::RequestMode(Mode::Game); }},
    {"count-down page", [] { MenuStack::MoveToPage(MenuEnums::menu_count_down); }},
    {"reset after the run", [] { AppModes::GameOverReset(Mode::Game); }},
    {"way home", [] { AppModes::GameOverScreenToHome(); }},
    {"advert", &ShowAdvert},
    {"lost focus", [] { World::SetFocus(false); }},
};

// The test requests two changes of the AppMode, the second one when one of these events is raised. An empty name means
// at once.
constexpr std::string_view moments[] = {"", "OnTransitionStarted", "ResetGameState", "OnLoadingScreenTransitionedOut"};

// Returns true if no change of mode is under way and the page fits the mode.
bool IsAtRest() {
    if (GameState::IsChanging() || LoadingScreenFlow::IsLoadingScreenActive()) return false;
    // A next mode that differs from the current one is a change still waiting to happen.
    if (AppModes::GetNextMode() != AppModes::GetMode()) return false;
    const MenuEnums page = MenuStack::GetCurrentPageEnum();
    if (AppModes::InMenu())
        return page == MenuEnums::menu_main && MenuStack::GetMenuStackCount() == 1 && !AppModes::IsRacing();
    if (AppModes::InGame()) return page == MenuEnums::none && AppModes::IsRacing();
    // In the remaining mode the page depends on the race: pause or revive while it lasts, the
    // animal screen once it is over.
    return AppModes::IsRacing() ? page == MenuEnums::menu_pause || page == MenuEnums::menu_revive_continue
                                : page == MenuEnums::menu_animal_screen;
}

class ModeRequestsTest : public BootedGameTest {
protected:
    [[nodiscard]] bool StartRun() {
        ZoneTransitionOverlay::TransitionOut(); // the pages after the last run may have left it open
        AppModes::RequestReset(Mode::Game, AppModes::IsRacing());
        // The event alone is not enough, since the overlay may still be active when it is raised.
        return RunUntilEvent("OnNewGameStarted") && RunUntil([] { return !ZoneTransitionOverlay::IsActive(); });
    }
    void ExpectRest() {
        // Lets both requests take effect before the advert is hidden and the focus given back.
        // These two calls are made for every pair, whether or not it used an advert or lost the
        // focus.
        RunSeconds(0.1);
        HideAdvert();
        World::SetFocus(true);
        EXPECT_TRUE(RunUntil(&IsAtRest)) << NameOf(AppModes::GetMode()) << " on \"" << MenuStack::GetMenuShown()
                                         << "\"";
    }
};

}

TEST_F(ModeRequestsTest, AnyTwoInQuickTurnLeadToAPlayableMode) {
    ASSERT_TRUE(Boot());
    for (const auto& first : requests)
        for (const auto& second : requests)
            for (const std::string_view moment : moments) {
                // Only "quit" and "restart" count as resets, and only they are combined with the
                // later moments. That makes 2 * 11 * 4 + 9 * 11 = 187 combinations.
                const bool isReset = first.leadsTo && *first.leadsTo != Mode::PauseMenu;
                if (!moment.empty() && !isReset) continue;
                SCOPED_TRACE(fmt::format("{}, {} {}", first.name, second.name, moment));
                ASSERT_TRUE(StartRun());
                first.ask();
                if (!moment.empty()) ASSERT_TRUE(RunUntilEvent(moment));
                second.ask();
                ExpectRest();
                // The first request decides where the game ends: "quit" followed by "restart" must
                // still reach the menu.
                if (first.leadsTo) EXPECT_EQ(NameOf(AppModes::GetMode()), NameOf(*first.leadsTo));
                // The combinations share one booted game, so a failed one would spoil those after
                // it.
                if (HasFailure()) return;
            }
}

TEST_F(ModeRequestsTest, AnAdvertDuringARestartPausesTheNewRun) {
    ASSERT_TRUE(Boot() && StartRun());
    AppModes::RequestReset(Mode::Game, /*exitingRace=*/true);
    // The advert is not hidden again in this test, so the pause must still be there at the end.
    ShowAdvert();
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    RunSeconds(0.1);
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_pause);
}
