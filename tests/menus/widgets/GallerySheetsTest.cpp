/*
 * Places the gallery_sheet asset in the test page's content and drives its widgets by their child
 * paths. Buttons are pressed through SimulateClick, frames or seconds are run, and then texts,
 * sprites, colours and positions are read from the sheet. The fixture copies the sheet anew for
 * each test, so no test sees what another one pressed.
 */
#include "common/ui/buttons/QVButton.h"
#include "common/ui/effects/Gradient.h"
#include "common/ui/motion/QVOnEnablePop.h"
#include "common/ui/widgets/ConvertDigitsToImages.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/characters/lists/CardColourParameters.h"
#include "menus/characters/lists/CardRarityProgressBar.h"
#include "menus/widgets/WidgetTest.h"
#include "progress/store/pictures/RewardIcon.h"

namespace {

// Test fixture with the widgets from the second page of the gallery, connected as they are there.
class GallerySheetsTest : public WidgetTest {
protected:
    GallerySheetsTest() {
        Rectangle::Of(m_sheet).FillParent();
        RunFrames(2);
    }
    Object& At(std::string_view path) const { return *m_sheet.FindChild(path); }
    void Click(std::string_view path) const { At(path).Get<QVButton>().SimulateClick(); }

    Object& m_sheet = Place("gallery_sheet");
};

TEST_F(GallerySheetsTest, OnlyTheRadioButtonThatWasPressedLastHasTheDot) {
    Click("Radio/Three");
    EXPECT_FALSE(At("Radio/One/Dot").Active());
    EXPECT_TRUE(At("Radio/Three/Dot").Active());
}

// 7 is below the 50 that are needed and stays plain. The 0 makes it 70, which is enough and gets
// the colour tag.
TEST_F(GallerySheetsTest, ACardBarPointsOutEnoughCardsInTheColoursOfTheirRarity) {
    const Text& value = At("Cards/Value").Get<Text>();
    Click("Pad/Keys/Key7");
    RunFrames(1);
    EXPECT_EQ(value.GetText(), "7/50");
    Click("Pad/Keys/Key0");
    RunFrames(1);
    EXPECT_EQ(value.GetText(), "<Color=#6BDB52>70</Color>/50");

    At("Cards").Get<CardRarityProgressBar>().ApplyRarity(CharacterCardRarity::Epic);
    EXPECT_EQ(At("Cards/Fill").Get<Gradient>().BottomColor(),
              Package::Load<CardColourParameters>("card_colours_epic")->FillBarBottomColour);
}

TEST_F(GallerySheetsTest, ANumberHasOnePictureForEachOfItsDigits) {
    Object& number = At("Rewards/Level");
    const struct {
        int value;
        const char* shown;
    } cases[] = {{305, "305"}, {0, "0"}, {40, "40"}, {-3, "0"}, {1007, "007"}};
    // Only the last three digits are shown, so 1007 becomes 007 with its zeros kept, and a
    // negative level counts as 0. The order matters as well: 0 after 305 must take two pictures
    // away, and 40 must bring one back.
    for (const auto& [value, shown] : cases) {
        number.Get<ConvertDigitsToImages>().levelInt = value;
        RunFrames(1);
        std::string digits;
        for (const Ref<Image>& image : number.FindAllBelow<Image>()) digits += image->GetSprite()->Name().back();
        EXPECT_EQ(digits, shown);
    }
}

TEST_F(GallerySheetsTest, ARewardsParticlesStartAtItsUpperEdge) {
    RewardIcon& icon = At("Rewards/Rings").Get<RewardIcon>();
    icon.Reset();
    EXPECT_NEAR(icon.EmitPosition().y, icon.GetRectangle().WorldBounds().YMax(), 0.01f);
}

TEST_F(GallerySheetsTest, APassingPopLeavesByItselfHoweverItWasStarted) {
    Object& star = At("Once/Prize/Star");
    // The second pass finds the star inactive, as the first one left it, so Pop alone has to bring
    // it back.
    for (const bool activatedFirst : {true, false}) {
        if (activatedFirst) star.SetActive(true);
        star.Get<QVOnEnablePop>().Pop();
        RunSeconds(0.9);
        EXPECT_EQ(star.LocalScale(), Vector3(1));
        RunSeconds(0.6);
        EXPECT_FALSE(star.Active()) << activatedFirst;
    }
}

TEST_F(GallerySheetsTest, ASheenCrossesItsLaidOutImageAgainAndAgain) {
    const Rect box = Rectangle::Of(At("Once/Shiny")).WorldBounds();
    // 0 is the image's left edge and 1 its right edge. The light has 1.4 s to cross but only 0.2 s
    // to return, so it has to jump back.
    const auto share = [&] { return InverseLerp(box.x, box.XMax(), At("Once/Shiny/Light").Position().x); };
    for (int sweep = 0; sweep < 2; ++sweep) {
        EXPECT_TRUE(RunUntil([&] { return share() > 0.95f; }, 1.4));
        EXPECT_TRUE(RunUntil([&] { return share() < 0.01f; }, 0.2));
    }
}

TEST_F(GallerySheetsTest, ASignBobblesOnWhileTheGameStandsStill) {
    Clock::SetScale(0);
    // Only real time passes now, so a bobble that ran on game time would keep this rotation.
    const Quaternion before = At("Rewards/Bobble").LocalRotation();
    RunSeconds(0.6);
    EXPECT_NE(At("Rewards/Bobble").LocalRotation(), before);
}

}
