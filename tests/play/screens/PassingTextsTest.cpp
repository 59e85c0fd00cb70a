/*
 * Brings up texts that depend on the date, on chance or on the result of a run, and looks for
 * faults in their layout at several screen sizes. Each test boots a late player's save at a chosen
 * day and language, clears away the dialogs that open by themselves while checking them, and then
 * opens pages or fills in texts by hand. Faults are reported without stopping, so one test can
 * list those of many screens.
 */
#include "app/loading/HintList.h"
#include "common/localisation/LocalisedUIString.h"
#include "menus/liveevents/effects/EventEffectNewsfeedAnnouncement.h"
#include "menus/news/NewsfeedMainMenuButton.h"
#include "play/OpenScreen.h"
#include "play/SavedPlayer.h"
#include "play/screens/ScreenFaults.h"
#include "progress/liveevents/EventManager.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/loading/LoadingScreenTypeFade.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/MenuSceneRegistrar.h"
#include "support/BootedGameTest.h"
#include "support/FlowText.h"
#include <gtest/gtest.h>

// Checks texts that a screen shows only at times: those of live events, and the hints of the loading screen.
namespace {

constexpr const char* languages[] = {"English", "ChineseSimplified"};
constexpr Display unrolled[] = {{"phone that shows a whole list", 216, 1400}};

class PassingTextsTest : public BootedGameTest {
protected:
    // Replaces the last option of SavedPlayer, which must therefore be the value of its clock
    // setting. Day 3 gives now=2027-02-03T00:01Z, one minute after midnight.
    [[nodiscard]] bool BootAsLatePlayer(std::string_view language, int dayOfFebruary) {
        std::vector<std::string> options = SavedPlayer(30);
        options.back() = fmt::format("now=2027-02-{:02}T00:01Z", dayOfFebruary);
        options.insert(options.end(), {"--set", "home-events=true", "--set", fmt::format("language={}", language),
                                       "--size", "216x384"});
        return Boot(options);
    }

    // The map holds each fault once, so a fault that appears at three sizes gives one failure,
    // with the name of the first size.
    void ExpectNoFaults(const Object& shown, std::span<const Display> sizes = displays) {
        std::map<std::string, std::string> faults; // the faults, each with the first screen size that shows it
        for (const Display& display : sizes) {
            SwitchTo(display);
            RunFrames(framesToSettle);
            for (const std::string& fault : FaultsIn(shown, display, [this] { return TakePicture(); }))
                faults.emplace(fault, display.name);
        }
        for (const auto& [fault, display] : faults) ADD_FAILURE() << display << ", " << fault;
    }

    // Checks and hides one dialog after the other, since another may follow the one just hidden.
    // It ends when none has appeared for 1.5 seconds, so it also passes when there is no dialog at
    // all.
    void ReadDialogs() {
        while (RunUntil(&DialogStack::IsDialogShown, 1.5)) {
            RunSeconds(1);
            ExpectNoFaults(DialogStack::Instance()->FindDialog(DialogStack::GetDialogShown())->GetObject());
            DialogStack::HideDialog();
        }
    }

    // Opening the page can bring up dialogs. They are read and hidden first, because they would
    // otherwise cover the page in the pictures.
    void ReadPage(MenuEnums id, std::span<const Display> sizes = displays) {
        const Ref<MenuRoot> page = MenuSceneRegistrar::GetMenuRootFromEnum(id);
        OpenScreen(page.As<KanvuRoot>());
        ReadDialogs();
        ExpectNoFaults(page->GetObject(), sizes);
    }
};

class FestivalTextsTest : public PassingTextsTest, public testing::WithParamInterface<std::tuple<const char*, int>> {};

// Checks the last day of each fair and festival, when the text for the remaining time is longest.
TEST_P(FestivalTextsTest, FindRoom) {
    const auto [language, dayOfFebruary] = GetParam();
    ASSERT_TRUE(BootAsLatePlayer(language, dayOfFebruary));
    ReadDialogs();
    // Not every day needs to have an announcement. Without one, the main menu is checked as it is.
    if (const auto effect = EventManager::GetEffectOfType<ZoltVrisk::Server::EventEffectNewsfeedAnnouncement>())
        Scene::FindAll<NewsfeedMainMenuButton>().at(0)->ShowAnnouncement(effect->AnnouncementLocId(), /*popOutTime=*/0);
    ReadPage(MenuEnums::menu_main);
    ReadPage(MenuEnums::menu_newsfeed);
    // The store is checked only at the tall size, where more of its list is in view at once.
    ReadPage(MenuEnums::menu_store_rings, unrolled);
}

// Two languages and eight days make 16 tests.
INSTANTIATE_TEST_SUITE_P(Languages, FestivalTextsTest,
                         testing::Combine(testing::ValuesIn(languages), testing::Values(3, 7, 10, 14, 17, 21, 24, 28)),
                         [](const auto& info) {
                             // Gives names such as English_3, because GoogleTest accepts only
                             // letters, digits and underscores here.
                             return fmt::format("{}_{}", std::get<0>(info.param), std::get<1>(info.param));
                         });

class HintsTest : public PassingTextsTest, public testing::WithParamInterface<const char*> {};

TEST_P(HintsTest, FindRoomOnTheLoadingScreen) {
    ASSERT_TRUE(BootAsLatePlayer(GetParam(), 3));
    // Shows the card by hand instead of waiting for a real loading screen, so that it stays while
    // its hints are checked.
    Object& card = *LoadingScreenFlow::Find("Reset Screens")->GetObject().FindChild("Card");
    card.SetActive(true);
    card.Get<LoadingScreenTypeFade>().SetTransitionState(1);
    for (const HintList::HintData& hint : card.Get<HintList>().Hints()) {
        // All hints go through the same text object, one after the other, and each gets half a
        // second before it is checked.
        card.FindChild("SafeZone/Hint/Text")->Get<LocalisedUIString>().SetIdentifier(TextId(hint.hint));
        RunSeconds(0.5);
        ExpectNoFaults(card);
    }
}

INSTANTIATE_TEST_SUITE_P(Languages, HintsTest, testing::ValuesIn(languages),
                         [](const auto& info) { return std::string(info.param); });

// Checks the calendar with a prize to claim, and the results of a run in which everything happens at once.
TEST_F(PassingTextsTest, GiftsAndRecordsFindRoom) {
    ASSERT_TRUE(BootAsLatePlayer("English", 3));
    ReadDialogs();
    ReadPage(MenuEnums::menu_daily_rewards);

    // No run is played. The results page is opened directly, and its fields are then overwritten
    // with a score of seven digits and several notices that show together.
    const Ref<MenuRoot> results = MenuSceneRegistrar::GetMenuRootFromEnum(MenuEnums::menu_game_over);
    OpenScreen(results.As<KanvuRoot>());
    RunSeconds(3);
    Loader().LoadFields(*results, FromFlowText(R"({ scoreText: 1234567, newBestNotifShow: true,
        scoreBonusBoosterShow: true, showRingsDoubler: true, showBankingTip: false })"));
    RunSeconds(1);
    ExpectNoFaults(results->GetObject());
}

}
