#include "common/messages/schema/MenuEffectMessages.h"
#include "menus/liveevents/Dialog_ServerInterstitial.h"
#include "menus/liveevents/InterstitialManager.h"
#include "progress/liveevents/LiveEventsTest.h"
#include "shell/stacks/ScreenBlockController.h"

namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

class InterstitialTest : public LiveEventsTest {
protected:
    static constexpr auto serverDialog = Dialog_ServerInterstitial::DialogId;

    static Ref<Event> Announce(std::string page, EventStatus status = EventStatus::Ongoing) {
        Object& content = Object::Make("Welcome");
        content.Add<DialogContent_ServerInterstitial>();
        EventData& data = Asset::Make<EventData>();
        data.effectInterstitial = {{{{"welcome", content}}}};
        return StartEvent({.id = "news",
                           .effects = {GameServerAPI::EventEffectInterstitial{"welcome", page, status}},
                           .endsIn = hour},
                          data);
    }
    static void Request(std::string_view dialog, int priority) {
        ProcessManager::GetSystem<InterstitialManager>()->RequestLocalInterstitial(dialog, {}, MenuEnums::menu_options,
                                                                                   priority);
    }
    // Opens a page and closes each dialog with the back key. Returns the names of the dialogs.
    std::vector<std::string> DialogsAt(MenuEnums page) {
        MenuStack::MoveToPage(page);
        std::vector<std::string> shown;
        while (RunUntil(&DialogStack::IsDialogShown, 1) && shown.size() < 5) {
            RunSeconds(0.5);
            EXPECT_EQ(DialogStack::QueueSize(), 1);
            shown.push_back(DialogStack::GetDialogShown());
            Play("key Escape");
            EXPECT_TRUE(RunUntilEvent("CloseDialog", 2));
        }
        return shown;
    }
};

TEST_F(InterstitialTest, TheyComeOnceEachByPriority) {
    BootToEvents();
    Request("Quit Confirmation Dialog", -1);
    Request("New Content Dialog", 2);
    const Ref<Event> event = Announce("menu_options");
    Pass(2 * hour);
    EXPECT_EQ(event->Status(), EventStatus::Ongoing) << "its dialog has not been seen yet";

    EXPECT_THAT(DialogsAt(MenuEnums::menu_options),
                ElementsAre("New Content Dialog", serverDialog, "Quit Confirmation Dialog"));
    EXPECT_EQ(event->Status(), EventStatus::Ongoing) << "its dialog has only just announced it";
    EXPECT_THAT(DialogsAt(MenuEnums::menu_main), IsEmpty());
    EXPECT_FALSE(event);
    EXPECT_THAT(DialogsAt(MenuEnums::menu_options), IsEmpty());
}

TEST_F(InterstitialTest, AnEventThatWasAnnouncedInTimeEndsOnTime) {
    BootToEvents();
    const Ref<Event> event = Announce("menu_options");
    EXPECT_THAT(DialogsAt(MenuEnums::menu_options), ElementsAre(serverDialog));
    Pass(2 * hour);
    EXPECT_FALSE(event);
}

TEST_F(InterstitialTest, APageThatIsLeftInAnyFrameLeavesInputFree) {
    BootToEvents();
    Request("New Content Dialog", 0);
    for (int frames = 1; frames < 3; ++frames) {
        MenuStack::MoveToPage(MenuEnums::menu_options);
        RunFrames(frames);
        MenuStack::MoveToPage(MenuEnums::menu_main);
        RunSeconds(1);
        EXPECT_FALSE(ScreenBlockController::Instance()->IsBlocked() || DialogStack::IsDialogShown()) << frames;
    }
    EXPECT_THAT(DialogsAt(MenuEnums::menu_options), ElementsAre("New Content Dialog"));
}

TEST_F(InterstitialTest, OneAtTheEndShowsOnThePresentPageAndKeepsItsBundle) {
    BootToEvents();
    const Ref<Event> event = Announce("menu_main", EventStatus::Ended);
    const std::weak_ptr bundle = event->GetAllEffects()[0]->BundleHold();
    Pass(hour);
    EXPECT_EQ(DialogStack::GetDialogShown(), serverDialog);
    EXPECT_FALSE(event);
    EXPECT_FALSE(bundle.expired());
    DialogStack::HideDialog();
    EXPECT_TRUE(bundle.expired());

    const ExpectedErrors errors;
    EXPECT_FALSE(Announce("nowhere")->Initialised());
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("nowhere")));
}

}
