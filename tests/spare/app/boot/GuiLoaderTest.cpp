/*
 * Checks that pages and overlays are moved under the object tagged for their kind, while a dialog
 * stays without a parent.
 */
#include "spare/app/boot/GuiLoader.h"
#include "shell/stacks/ScreensTest.h"

using GuiLoaderTest = ScreensTest;

TEST_F(GuiLoaderTest, ScreensCanBeGatheredByTheirKind) {
    const auto& page = MakeScreen<MenuRoot>("enumID: menu_main");
    MakeScreen<MenuRoot>("enumID: menu_options");
    MakeScreen<OverlayRoot>("identifier: Bar");
    const auto& dialog = MakeScreen<DialogRoot>("identifier: Quit");
    Object &pages = Object::Make("Pages"), &overlays = Object::Make("Overlays");
    pages.SetTag("Menu Root");
    overlays.SetTag("Overlay Root");
    pages.SetPosition({1, 2, 3});
    page.GetObject().SetPosition({5, 0, 0});

    GuiLoader::ReparentGuiPages();
    EXPECT_EQ(pages.ChildCount(), 2);
    EXPECT_EQ(overlays.ChildCount(), 1);
    EXPECT_FALSE(dialog.GetObject().Parent());
    // The page stood at x = 5 and now stands exactly where its new parent is, so its old place is
    // not kept.
    EXPECT_TRUE(AboutEqual(page.GetObject().Position(), {1, 2, 3}));
}
