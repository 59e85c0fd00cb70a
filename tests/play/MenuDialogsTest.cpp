/*
 * Plays the menu of a booted game to check which dialogs open by themselves, how a notice treats
 * its buttons, and which settings last until the next start. For the automatic dialogs, the tests
 * add objects with a priority, visit the options page or send a request, and then read from the
 * event log what was displayed and in which order. Notices and options are driven by scripted taps
 * instead. Tests of what is kept boot the game again and look at what the earlier session left.
 */
#include "common/audio/Audio.h"
#include "common/localisation/Language.h"
#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "engine/device/Screen.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/HitTest.h"
#include "menus/options/MenuOptionsPanel.h"
#include "menus/triggers/DialogTriggerController.h"
#include "menus/triggers/DialogTriggerManager.h"
#include "menus/triggers/DialogTrigger_OnceDailyConstraints.h"
#include "menus/triggers/DialogTrigger_RunConstraints.h"
#include "progress/stats/PlayerStats.h"
#include "shell/dialogs/Dialog_GeneralInfo.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "support/BootedGameTest.h"
#include "support/FlowText.h"
#include "support/PackagedTexts.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

// A dialog that the menu opens automatically. Display() only raises an event, so that the test can check which dialogs
// were opened.
class AutomaticTestDialog : public Component {
public:
    bool Display() {
        EventDispatch::GenerateEvent("Displayed", Name());
        return true;
    }

    DESCRIBE(AutomaticTestDialog, Component, Display)
};
REGISTER_TYPE(AutomaticTestDialog);

namespace {

class MenuDialogsTest : public BootedGameTest {
protected:
    static Object& MakeDialog(const std::string& id, int priority) {
        Object& object = Object::Make(id);
        // The object stays inactive until the controller knows what to display, so that it never
        // runs half set up.
        object.SetActive(false);
        object.Add<AutomaticTestDialog>();
        auto& controller = AddAuthored<DialogTriggerController>(
            object, fmt::format("{{ dialogId: {}, priority: {}, menuLocation: [menu_options] }}", id, priority));
        NamedMember(controller, "dialogDisplaySceneObject").Write(object);
        object.SetActive(true);
        return object;
    }

    // Visits the options page and returns the dialogs that were asked to open.
    std::vector<std::string> VisitOptions() {
        // Drops what earlier visits logged. Leaving the page again at the end makes the next visit
        // a new arrival.
        m_events->Clear();
        MenuStack::MoveToPage(MenuEnums::menu_options);
        RunFrames(10);
        MenuStack::MoveToPage(MenuEnums::none);
        RunFrames(10);
        return m_events->Lines({"Displayed"});
    }
};

TEST_F(MenuDialogsTest, TheTwoMostUrgentOpenAlsoAfterAPageThatWasLeftAtOnce) {
    ASSERT_TRUE(Boot());
    // The priorities are out of order, so that the order of creation can't pass for the order of
    // urgency.
    for (const int priority : {5, 9, 7}) MakeDialog(fmt::format("P{}", priority), priority);
    MenuStack::MoveToPage(MenuEnums::menu_options);
    RunFrames(2);
    MenuStack::MoveToPage(MenuEnums::none);
    RunFrames(2);
    EXPECT_THAT(VisitOptions(), ElementsAre("Displayed P9", "Displayed P7"));
}

TEST_F(MenuDialogsTest, ARequestOpensTheMostUrgentOfThoseItNames) {
    ASSERT_TRUE(Boot());
    for (const int priority : {5, 9, 7}) MakeDialog(fmt::format("P{}", priority), priority);
    RunFrames(2);
    DialogTriggerManager& manager = *DialogTriggerManager::Instance();
    EXPECT_FALSE(manager.RequestDialog(0, "P5", false, false));
    // The list has stray spaces, an empty entry and an unknown name, which must not spoil the
    // request. P9 is more urgent but not named, so P7 wins over P5.
    EXPECT_TRUE(manager.RequestDialog(1, " P5 ,, Unknown, P7", true, false));
    RunFrames(4);
    EXPECT_THAT(m_events->Lines({"Displayed"}), ElementsAre("Displayed P7"));
    EXPECT_EQ(manager.State(), DialogTriggerManager::ManagerState::Idle);
}

TEST_F(MenuDialogsTest, ADialogWaitsForItsRunsAndItsDayAcrossRestarts) {
    // With at least 4 runs and an interval of 7, 3 runs are too few and 4 open the dialog. The
    // next is due at 4 + 7 = 11 runs, so 10 are too few even on a new day. At 11 runs it still
    // waits on day 0, on which it has already opened, and opens on day 1.
    const struct {
        int runs, day;
        bool opens;
    } sessions[] = {{3, 0, false}, {4, 0, true}, {10, 1, false}, {11, 0, false}, {11, 1, true}};
    for (const auto& session : sessions) {
        ASSERT_TRUE(Boot());
        Clock::SetDeviceMilliseconds(DateTime::FromParts(2031, 3, 10 + session.day, 12)->UnixMilliseconds());
        Object& dialog = MakeDialog("RateMe", 1);
        AddAuthored<DialogTrigger_RunConstraints>(dialog, "{ minRunCount: 4, intervalInRuns: 7 }");
        dialog.Add<DialogTrigger_OnceDailyConstraints>();
        PropertyStore::Load();
        // Set after the load, so that the number of this session counts and not a saved one.
        PlayerStats::SetStat(PlayerStats::StatNames::NumberOfRuns_Total, session.runs);
        EXPECT_EQ(VisitOptions().size(), session.opens) << session.runs << " runs, day " << session.day;
    }
}

TEST_F(MenuDialogsTest, ANoticeKeepsItsTextsAndButtonsWhenASecondIsDropped) {
    using Info = DialogContent_GeneralInfo;
    ASSERT_TRUE(Boot());
    const Info::ButtonInfo close{"BUTTON_BACK"_text, [] { DialogStack::HideDialog(); }};
    // The empty second entry must leave its slot without a button, while the third keeps its
    // place.
    Info::Display({"GAME_NAME"_text, "PURCHASE_FAILED"_text, {Info::ButtonInfo{"BUTTON_YES"_text, {}}, {}, close}});
    Info::Display(Info::Type::NotEnoughGems);
    RunSeconds(0.5);

    const Ref<Object> title = Dialog_GeneralInfo::Instance()->GetObject().FindChild("SafeZone/Panel/Title");
    EXPECT_EQ(title->Get<Text>().GetText(), StringTable::GetString("GAME_NAME"_text));
    EXPECT_TRUE(FindTouchPoint("Content/First"));
    EXPECT_FALSE(FindTouchPoint("Content/Second"));
    Play("tap Content/Third");
    RunFrames(2);
    EXPECT_FALSE(DialogStack::IsDialogShown());
}

TEST_F(MenuDialogsTest, AButtonOfANoticeActsOnceAndClosesIt) {
    using Info = DialogContent_GeneralInfo;
    ASSERT_TRUE(Boot());
    int presses = 0;
    Info::Display(
        {"GAME_NAME"_text, "PURCHASE_FAILED"_text, {Info::ButtonInfo{"BUTTON_YES"_text, [&] { ++presses; }}}});
    RunSeconds(0.5);
    const Vector2 button = FindTouchPoint("Content/First").value() / Screen::Size();
    // Both taps aim at a place and not at a name, so that the second can be made even if the first
    // has already closed the notice.
    Play(fmt::format("tap {0} {1} \n tap {0} {1}", button.x, button.y));
    RunSeconds(1);
    EXPECT_EQ(presses, 1);
    // The callback only counts, so the notice must have closed itself.
    EXPECT_FALSE(DialogStack::IsDialogShown());
}

TEST_F(MenuDialogsTest, TheOptionsAreKeptForTheNextStart) {
    ASSERT_TRUE(Boot());
    Play("tap OptionsButton \n 1 tap Music \n 1.5 tap Chinese \n 2 tap CloseOptions");
    ASSERT_TRUE(Boot());
    EXPECT_FALSE(Audio::MusicEnabled());
    EXPECT_TRUE(Audio::SFXEnabled());
    EXPECT_EQ(Language::GetLanguage(), Languages::ChineseSimplified);
}

TEST_F(MenuDialogsTest, ADeviceInTraditionalChineseGetsTheChineseTexts) {
    ASSERT_TRUE(Boot({"--set", "language=ChineseTraditional"}));
    // Read before the simplified texts are loaded, because the same lookup gives the expected text
    // afterwards.
    const std::string shown = StringTable::GetString("MENU_START_GAME"_text);
    LoadPackagedTexts(Languages::ChineseSimplified);
    EXPECT_EQ(shown, StringTable::GetString("MENU_START_GAME"_text));
    EXPECT_TRUE(Scene::FindFirst<MenuOptionsPanel>(Include::Inactive)->SpeaksChinese());
}

}
