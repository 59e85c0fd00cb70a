/*
 * Checks the order in which dialogs are shown, queued, refused and closed, along with their
 * background and events. ShowDialog() adds to a queue whose first dialog is on the screen and
 * counts in QueueSize(); closing it brings up the next. NotingDialog records its parameters and
 * can refuse to show, while ContentDialog builds new content for each showing.
 */
#include "ScreensTest.h"
#include "shell/stacks/PrefabContentScreen.h"

using testing::ElementsAre;

namespace {

class NotingDialog : public DialogRoot {
public:
    bool CanShow() override { return allowed; }
    void AfterShow(const std::any& parameters) override {
        // The cast throws if the parameter isn't an int, which is how a test makes a dialog fail
        // while it is being shown.
        if (parameters.has_value()) shownWith.push_back(std::any_cast<int>(parameters));
    }
    void DialogPushed() { ++pushed; }

    bool allowed = true;
    int pushed = 0;
    std::vector<int> shownWith;

    DESCRIBE(NotingDialog, DialogRoot, DialogPushed)
};
REGISTER_TYPE(NotingDialog);

class Content : public Component, public IPrefabContentInteractionHandler {
public:
    void SetCloseAction(Callback<void()> close) override { m_close = close; }
    bool OnBackButton() override {
        // Needs the action from SetCloseAction(), so that must have been called first. Returning
        // true marks the key press as used.
        m_close();
        return true;
    }

private:
    Callback<void()> m_close;

    DESCRIBE(Content, Component)
};
class ContentDialog : public PrefabContentDialog<Content> {
    void InstantiateContent(const std::any&) override {
        m_instantiatedContent = Object::Make("Content").Add<Content>();
    }

    DESCRIBE(ContentDialog, DialogRoot)
};
REGISTER_TYPE(Content);
REGISTER_TYPE(ContentDialog);

class DialogStackTest : public ScreensTest {
protected:
    NotingDialog& m_a = MakeScreen<NotingDialog>("identifier: A");
    NotingDialog& m_b = MakeScreen<NotingDialog>("identifier: B");
    NotingDialog& m_info = MakeScreen<NotingDialog>("identifier: General Info Dialog");
};

}

TEST_F(DialogStackTest, OneThatFailsToShowGivesWayToTheNext) {
    const ExpectedErrors errors;
    DialogStack::ShowDialog("B", 1);
    // Only queued here, because B is on the screen. The error comes when HideDialog() reaches A,
    // and the stack then goes on to the second B.
    DialogStack::ShowDialog("A", std::string("no number"));
    DialogStack::ShowDialog("B", 2);
    DialogStack::HideDialog();
    EXPECT_EQ(errors.Texts().size(), 1u);
    EXPECT_TRUE(m_a.IsHidden());
    EXPECT_THAT(m_b.shownWith, ElementsAre(1, 2));
    DialogStack::HideDialog();
    EXPECT_FALSE(DialogStack::IsDialogShown());
}

TEST_F(DialogStackTest, ShowsOneAfterTheOtherAboveOneBackground) {
    DialogStack::ShowDialog("A", 1);
    EXPECT_EQ(DialogStack::ShowDialog("B", 2).Get(), &m_b);
    DialogStack::ShowDialog("B", 3);
    RunFrames(1);
    EXPECT_TRUE(m_a.IsShowing() && m_b.IsHidden() && m_background.Active());
    EXPECT_TRUE(DialogStack::GetDialogShownOrQueued("B"));
    EXPECT_EQ(m_a.pushed, 1);

    DialogStack::HideDialog("B"); // closes A, because HideDialog always closes the dialog that is shown
    EXPECT_EQ(DialogStack::GetDialogShown(), "B");
    m_b.Close();
    m_b.Close();
    m_b.Close(); // no dialog is left to close
    RunFrames(1);
    EXPECT_THAT(m_b.shownWith, ElementsAre(2, 3));
    // The first CloseDialog line names B, as the caller did, although A was closed. OnDialogHidden
    // comes once, when the queue has run empty, and the surplus Close() adds no line.
    EXPECT_THAT(m_events.Lines(), ElementsAre("OnDialogShown", "CloseDialog B", "OnDialogShown", "CloseDialog B",
                                              "OnDialogShown", "CloseDialog B", "OnDialogHidden"));
    EXPECT_FALSE(DialogStack::IsDialogShown() || m_background.Active());
}

TEST_F(DialogStackTest, DropsWhatMayNotShowWhatIsUnknownAndRepeatedInformation) {
    EXPECT_FALSE(DialogStack::ShowDialog("C"));
    for (const char* identifier : {"A", "B", "General Info Dialog", "General Info Dialog"})
        DialogStack::ShowDialog(identifier);
    m_b.allowed = false;
    DialogStack::ShowDialog("B");
    // These are A, B and one information dialog. The repeated one was dropped at once, and so was
    // the B that may no longer show.
    EXPECT_EQ(DialogStack::QueueSize(), 3);

    DialogStack::HideDialog();
    // The B in the queue was allowed when it was added, but it is asked again when its turn comes
    // and is passed over.
    EXPECT_TRUE(m_info.IsShowing() && m_b.IsHidden());
    EXPECT_EQ(DialogStack::QueueSize(), 1);
}

TEST_F(DialogStackTest, ADialogForAFeatureThatIsClosedToThePlayerDoesNotShow) {
    // True means that the feature is closed to the player.
    DialogRoot::SetAgeCheck([](RestrictedFeature feature) { return feature == RestrictedFeature::GooglePlay; });
    MakeScreen<DialogRoot>("identifier: Closed, ageGateFeature: GooglePlay");
    MakeScreen<DialogRoot>("identifier: Open, ageGateFeature: PushNotif");
    DialogStack::ShowDialog("Closed");
    DialogStack::ShowDialog("Open");
    EXPECT_EQ(DialogStack::GetDialogShown(), "Open");
}

TEST_F(DialogStackTest, ADialogThatFollowsOnTheLastOneCountsAsShown) {
    DialogStack::ShowDialog("A");
    EventDispatch::OnRaised().Add(m_b, [&](std::string_view name, EventArguments) {
        // Opens B while the end of A is still being announced, so the stack must not switch off
        // the background afterwards.
        if (name == "OnDialogHidden") DialogStack::ShowDialog("B");
    });
    m_a.Close();
    RunFrames(1);
    EXPECT_TRUE(m_b.IsShowing() && DialogStack::IsDialogShown() && m_background.Active());
}

TEST_F(DialogStackTest, ADialogThatClosesAsItOpensLeavesNothingWaiting) {
    // Closes the dialog while ShowDialog() is still at work on it.
    m_a.OnShow().Add([] { DialogStack::HideDialog(); });
    DialogStack::ShowDialog("A");
    EXPECT_FALSE(DialogStack::IsDialogShown());
    EXPECT_EQ(m_events.Lines().back(), "OnDialogHidden");
    EXPECT_TRUE(m_a.IsHidden());
}

TEST_F(DialogStackTest, ContentFromATemplateIsFreshAndClosesItsDialog) {
    ContentDialog& dialog = MakeScreen<ContentDialog>("identifier: C");
    DialogStack::ShowDialog("C");
    const Ref<Content> first = Scene::FindFirst<Content>();
    dialog.Hide();
    dialog.Show();
    // The old content is gone only after a frame has run, so the check on its reference has to
    // wait for that.
    RunFrames(1);
    EXPECT_FALSE(first);
    const Ref<Content> second = Scene::FindFirst<Content>();
    // Showing again without hiding first also replaces the content.
    dialog.Show();
    RunFrames(1);
    EXPECT_TRUE(Scene::FindFirst<Content>());
    EXPECT_FALSE(second);

    // The key goes to the content, whose close action must take the dialog off the stack as well.
    PressBack();
    RunFrames(1);
    EXPECT_FALSE(DialogStack::IsDialogShown() || Scene::FindFirst<Content>());
}
