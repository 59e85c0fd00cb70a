#include "spare/common/ui/loaders/LocalisedImage.h"
#include "common/localisation/Language.h"
#include "engine/assets/Package.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "support/BootedGameTest.h"
#include "support/TestSurfaces.h"

using LocalisedImageTest = BootedGameTest;

TEST_F(LocalisedImageTest, AGameStartedInChineseShowsTheChinesePicture) {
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
