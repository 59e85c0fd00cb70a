#include <gtest/gtest.h>

#include "common/localisation/Language.h"
#include "engine/assets/Package.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "spare/common/ui/loaders/LocalisedImage.h"
#include "support/BootedGameTest.h"

namespace {

using PictureLoadersTest = BootedGameTest;

template <class T> T& FieldOf(LocalisedImage& component, std::string_view name) {
    return *static_cast<T*>(component.GetType().FindMember(name, &component).Field());
}

TEST_F(PictureLoadersTest, AGameStartedInChineseShowsTheChinesePicture) {
    ASSERT_TRUE(Boot({"--set", "language=ChineseSimplified"}));
    const Ref<Sprite> usual = Package::Load<Sprite>("icon_ring"), chinese = Package::Load<Sprite>("icon_star");
    Object& object = Object::Make("Picture");
    object.SetActive(false);
    Image& image = object.Add<Image>();
    LocalisedImage& chooser = object.Add<LocalisedImage>();
    FieldOf<Ref<Image>>(chooser, "imageToLocalise") = image;
    FieldOf<Ref<Sprite>>(chooser, "defaultSprite") = usual;
    FieldOf<std::vector<LocalisedImage::LocalisedSprite>>(chooser, "localisedSprites") = {
        {Languages::ChineseSimplified, chinese}};

    object.SetActive(true);
    EXPECT_TRUE(chinese && image.GetSprite() == chinese);
    Language::OverrideLanguage(Languages::EnglishUS);
    EXPECT_TRUE(image.GetSprite() == usual);
}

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

    EXPECT_FALSE(loader.PlaceVisual(parent, {}, true));
    RunFrames(1);
    EXPECT_FALSE(placed);
}

}
