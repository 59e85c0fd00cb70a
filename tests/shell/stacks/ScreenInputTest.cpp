/*
 * Drives screens through their managers and checks who gets the back key, when an overlay counts
 * as open, how children move into a safe zone and what ends a screen block. The asking screens and
 * the registered callback write into one shared list, so its order shows who was asked first.
 * MakeScreen runs a frame for each new screen, so that the managers know it before a test shows it
 * by name or by call.
 */
#include "ScreensTest.h"
#include "common/ui/layout/SetCanvasBounds.h"
#include "engine/device/Input.h"
#include "shell/stacks/ScreenBlockController.h"

using testing::ElementsAre;

namespace {

// Records its identifier whenever the screen gets the back key.
template <class Root> class Asked : public Root {
public:
    // Passes the call on after recording it, so the screen still answers as its root class does.
    bool OnBackButton() override {
        Shared<std::vector<std::string>>().push_back(this->Identifier());
        return Root::OnBackButton();
    }
};
class AskedOverlay : public Asked<OverlayRoot> {
    DESCRIBE(AskedOverlay, OverlayRoot)
};
class AskedDialog : public Asked<DialogRoot> {
    DESCRIBE(AskedDialog, DialogRoot)
};
REGISTER_TYPE(AskedOverlay);
REGISTER_TYPE(AskedDialog);

using BackKeyTest = ScreensTest;
using OverlayTest = ScreensTest;
using ScreenBlockTest = ScreensTest;

}

TEST_F(BackKeyTest, GoesToTheTopmostScreenAndAlwaysToTheCallbacks) {
    auto& asked = Shared<std::vector<std::string>>();
    BackButtonHandler::Instance().RegisterOnBackButton([] { Shared<std::vector<std::string>>().push_back("pause"); });
    AskedOverlay& first = MakeScreen<AskedOverlay>("identifier: first");
    AskedDialog& dialog = MakeScreen<AskedDialog>("identifier: dialog");
    dialog.Show();
    first.Show();
    MakeScreen<AskedOverlay>("identifier: second").Show();
    first.Show(); // has no effect, because it is shown already

    Input::PressKey(KeyName::Escape);
    Input::ReleaseKey(KeyName::Escape);
    // Three updates follow a single press, so a key handled again in a later frame would add a
    // second entry.
    for (int frame = 0; frame < 3; ++frame) {
        RunFrames(1);
        ProcessManager::ProcessSystemAction(SystemAction::Update);
    }
    // The dialog is asked before both overlays, though it was shown first. The exchange empties
    // the list for the second half.
    EXPECT_THAT(std::exchange(asked, {}), ElementsAre("dialog", "pause"));

    dialog.Hide();
    PressBack();
    RunFrames(1);
    // Without the dialog one press reaches both overlays, the last shown first. The repeated Show
    // did not lift "first" above "second".
    EXPECT_THAT(asked, ElementsAre("second", "first", "pause"));
}

TEST_F(OverlayTest, IsOpenByTheSystemsRecordAlone) {
    OverlaySystem& overlays = OverlaySystem::Instance();
    OverlayRoot& bar = MakeScreen<OverlayRoot>("identifier: Bar");
    OverlayRoot& twin = MakeScreen<OverlayRoot>("identifier: Bar");
    overlays.ShowOverlay("Unknown");
    overlays.ShowOverlay("Bar");
    // The twin is hidden and yet open, because the record goes by the identifier, which both
    // screens share. The unknown name leaves no entry.
    EXPECT_TRUE(bar.IsShowing() && twin.IsHidden() && overlays.IsOpen(twin));
    EXPECT_THAT(overlays.OverlayPageIDs(), ElementsAre("Bar"));

    bar.Hide();
    // Hiding the screen directly leaves it in the record, so this call shows nothing. After Close
    // the same call works again.
    overlays.ShowOverlay("Bar");
    EXPECT_TRUE(bar.IsHidden());
    bar.Close();
    overlays.ShowOverlay("Bar");
    EXPECT_TRUE(bar.IsShowing());

    ProcessManager::ProcessSystemAction(SystemAction::Shutdown);
    EXPECT_TRUE(bar.IsHidden());
    EXPECT_FALSE(overlays.IsOverlayOpened());
}

TEST_F(OverlayTest, MovesItsChildrenIntoASafeZone) {
    Object& screen = Object::Make("Screen");
    screen.Add<Canvas>();
    screen.Add<CanvasGroup>();
    for (const char* name : {"A", "Outside", "B"}) Object::Make(name, screen);
    screen.FindChild("Outside")->SetTag("UI_OutsideSafeZone");
    screen.Add<OverlayRoot>();
    RunFrames(1);

    std::vector<std::string> paths;
    screen.Walk(Include::Inactive, [&](const Object& object) { return paths.push_back(object.Path()), true; });
    // The moved children end up in reverse order, B before A. The tagged one stays directly under
    // the screen.
    EXPECT_THAT(paths,
                ElementsAre("Screen", "Screen/SafeZone", "Screen/SafeZone/B", "Screen/SafeZone/A", "Screen/Outside"));
    EXPECT_TRUE(screen.FirstChild()->Find<SetCanvasBounds>());
}

TEST_F(ScreenBlockTest, EndsWithItsTimeADialogOrTheReturnOfTheFocus) {
    ScreenBlockController& block = Make<ScreenBlockController>();
    MakeScreen<DialogRoot>("identifier: A");
    // Each ending comes 4 seconds into a new block, so the first one reaches 5.1 seconds, just
    // past the five.
    const std::function<void()> endings[] = {
        [&] { RunSeconds(1.1); },
        [] { DialogStack::ShowDialog("A"); },
        [] {
            World::SetFocus(false);
            World::SetFocus(true);
        },
    };
    for (const auto& end : endings) {
        block.BlockForFiveSeconds();
        RunSeconds(4);
        EXPECT_TRUE(block.IsBlocked());
        end();
        EXPECT_FALSE(block.IsBlocked());
    }
}
