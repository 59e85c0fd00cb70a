/*
 * Checks how long loaded portraits live in a booted game: one placed by a loader goes with the
 * next request, while the one of the selected character outlasts a visit to another page.
 */
#include "engine/ui/Image.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/stacks/MenuStack.h"
#include "support/BootedGameTest.h"
#include <gtest/gtest.h>

namespace {

using PictureLoadersTest = BootedGameTest;

TEST_F(PictureLoadersTest, AMissingPortraitGivesAnEmptyImageThatTheNextRequestTakesAway) {
    ASSERT_TRUE(Boot());
    Object& parent = Object::Make("Frame");
    VisualContentLoader loader;
    VisualContentLoader::RequestedVisualData request;
    request.visualType = VisualContentLoader::VisualTypes::FullCharacterImage;
    request.characterID = "Nobody";
    request.scaleMultiplier = 0.5f;

    const Ref<Object> placed = loader.PlaceVisual(parent, request, true);
    ASSERT_TRUE(placed && placed->IsBelow(parent));
    EXPECT_FALSE(placed->Get<Image>().GetSprite());
    EXPECT_EQ(placed->LocalScale().x, 0.5f);

    // An empty request places nothing, yet it takes away the earlier picture. The object may live
    // until the frame ends, hence the frame before the check.
    EXPECT_FALSE(loader.PlaceVisual(parent, {}, true));
    RunFrames(1);
    EXPECT_FALSE(placed);
}

TEST_F(PictureLoadersTest, ThePortraitOfTheSelectedCharacterIsNotLoadedAgainAtEachReturnToTheMainMenu) {
    ASSERT_TRUE(Boot());
    const Ref<Sprite> portrait = CharacterFullImageLoader().LoadSprite("Zolt");
    for (const MenuEnums page : {MenuEnums::menu_store_rings, MenuEnums::menu_main}) {
        MenuStack::MoveToPage(page);
        RunSeconds(1);
    }
    // A Ref turns false once its object is destroyed, so this would fail if the sprite had been
    // dropped on the way.
    EXPECT_TRUE(portrait);
}

}
