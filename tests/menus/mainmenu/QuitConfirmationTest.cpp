#include "menus/mainmenu/Dialog_QuitConfirmation.h"
#include "services/platform/PublisherSdk.h"
#include "services/platform/ServiceCalls.h"
#include "services/platform/ServiceSettings.h"
#include "shell/stacks/ScreensTest.h"

using QuitConfirmationTest = ScreensTest;

TEST_F(QuitConfirmationTest, ThePublishersOwnDialogTakesItsPlace) {
    const auto& dialog = MakeScreen<DialogRoot>("identifier: Quit Confirmation Dialog");
    ServiceSettings::hasExitDialog.Set(true);
    Dialog_QuitConfirmation::Display();
    RunFrames(2);
    EXPECT_EQ(ServiceCalls::Recorded().back().name, "Publisher.ShowExitDialog");
    EXPECT_TRUE(dialog.IsHidden());

    ServiceSettings::hasExitDialog.Set(false);
    Dialog_QuitConfirmation::Display();
    EXPECT_TRUE(dialog.IsShowing());

    PublisherSdk::RequestExit(); // must not open a second dialog
    RunFrames(1);
    EXPECT_EQ(DialogStack::QueueSize(), 1);
}
