/*
 * Follows a screen manager from its start through a change of layout to a locked screen. The
 * property store is adopted before the manager is made but loaded after it, and the portrait
 * layout is checked once that load is done. Changing the window size plays the part of turning the
 * device.
 */
#include "spare/core/platform/ScreenManager.h"
#include "core/properties/QVPropertyStore.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Window.h"
#include "support/CoreTest.h"

using Quovell::UIOrientation;

namespace {

using ScreenManagerTest = CoreTest;

// Shows both flags in one string: "|" for upside down, "-" for right landscape, and nothing when
// neither is allowed.
std::string AllowedTurns() {
    return fmt::format("{}{}", Screen::TurnAllowed(ScreenTurn::UpsideDown) ? "|" : "",
                       Screen::TurnAllowed(ScreenTurn::LandscapeRight) ? "-" : "");
}

TEST_F(ScreenManagerTest, HoldsALayoutTellsOfTurnsAndObeysThePlayersLock) {
    Window::SetSize(500, 500);
    ProcessManager::AdoptSystem(std::make_unique<QVPropertyStore>("TestProperties", 1, "TestProperties"));
    auto& manager = Make<ScreenManager>();
    int turns = 0;
    manager.OnOrientationChange.Add(manager, [&] { ++turns; });
    EXPECT_EQ(AllowedTurns(), "|-");
    QVPropertyStore::Load();
    EXPECT_EQ(manager.Orientation, UIOrientation::Portrait);
    EXPECT_EQ(AllowedTurns(), "|");

    manager.ChangeOrientation(UIOrientation::Landscape);
    EXPECT_EQ(Screen::WantedTurn(), ScreenTurn::LandscapeLeft);
    Window::SetSize(800, 480);
    RunSeconds(1);
    EXPECT_EQ(Screen::WantedTurn(), ScreenTurn::Automatic);
    EXPECT_EQ(turns, 1);
    EXPECT_EQ(ProcessManager::GetSystem<QVPropertyStore>()->GetPropertyValue("desired_screen_orientation"), "2");

    manager.SetOrientationLock(true);
    manager.ToggleOrientationLock(false);
    // The window stays 800 by 480, and this request is still in force after two frames, whereas
    // the earlier one had gone back to Automatic after the window turned wide.
    manager.ChangeOrientation(UIOrientation::Portrait);
    RunFrames(2);
    EXPECT_EQ(AllowedTurns(), "-");
    EXPECT_EQ(Screen::WantedTurn(), ScreenTurn::Portrait);
}

}
