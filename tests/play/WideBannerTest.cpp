/*
 * Checks on the page after a run that the RemoveAds button stands within the right end of the
 * banner's strip, both before and after the window is turned to 960 by 540.
 */
#include "engine/device/Window.h"
#include "engine/ui/Rectangle.h"
#include "progress/rewards/RewardingGameTest.h"

namespace {

using WideBannerTest = RewardingGameTest;

TEST_F(WideBannerTest, TheWayToTheStoreStaysAtTheBannersEndWhenThePhoneIsTurned) {
    ServiceSettings::bannerSize.Set({540, 75});
    PassHours(80); // until the starter pack has expired, because its offer hides the button to the store
    ASSERT_TRUE(Tap("PlayButton") && RunUntilEvent("OnNewGameStarted") && Die() && PassTheAnimals());
    const auto standsAtItsEnd = [] {
        const Rect button = Rectangle::Of(*Scene::FindByName("RemoveAds")).ScreenBounds();
        const Rect banner = Rectangle::Of(*Scene::FindByName("Strip")).ScreenBounds();
        // If the strip ends at 500 and the button is 60 wide, the button must end above 440 and at
        // 500 at most.
        return button.XMax() <= banner.XMax() && button.XMax() > banner.XMax() - button.width;
    };
    ASSERT_TRUE(RunUntil([] { return Scene::FindByName("RemoveAds") && Scene::FindByName("Strip"); }));
    EXPECT_TRUE(standsAtItsEnd());
    Window::SetSize(960, 540);
    RunSeconds(1);
    EXPECT_TRUE(standsAtItsEnd());
}

}
