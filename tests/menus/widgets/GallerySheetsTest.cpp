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

// The widgets of the gallery's second page, wired as they are there.
class GallerySheetsTest : public WidgetTest {
protected:
    void Show(std::string_view sheet) {
        m_sheet = Place(sheet);
        Rectangle::Of(*m_sheet).FillParent();
        RunFrames(2);
    }
    Object& At(std::string_view path) const { return *m_sheet->FindChild(path); }
    void Click(std::string_view path) const { At(path).Get<QVButton>().SimulateClick(); }

    Ref<Object> m_sheet;
};

TEST_F(GallerySheetsTest, OnlyTheRadioButtonThatWasPressedLastHasTheDot) {
    Show("gallery_amounts");
    Click("Radio/Three");
    EXPECT_FALSE(At("Radio/One/Dot").Active());
    EXPECT_TRUE(At("Radio/Three/Dot").Active());
}

TEST_F(GallerySheetsTest, ACardBarPointsOutEnoughCardsInTheColoursOfTheirRarity) {
    Show("gallery_amounts");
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
    Show("gallery_amounts");
    Object& number = At("Rewards/Level");
    const struct {
        int value;
        const char* shown;
    } cases[] = {{305, "305"}, {0, "0"}, {40, "40"}, {-3, "0"}, {1007, "007"}};
    for (const auto& [value, shown] : cases) {
        number.Get<ConvertDigitsToImages>().levelInt = value;
        RunFrames(1);
        std::string digits;
        for (const Ref<Image>& image : number.FindAllBelow<Image>()) digits += image->GetSprite()->Name().back();
        EXPECT_EQ(digits, shown);
    }
}

TEST_F(GallerySheetsTest, ARewardsParticlesStartAtItsUpperEdge) {
    Show("gallery_amounts");
    RewardIcon& icon = At("Rewards/Rings").Get<RewardIcon>();
    icon.Reset();
    EXPECT_NEAR(icon.EmitPosition().y, icon.GetRectangle().WorldBounds().YMax(), 0.01f);
}

TEST_F(GallerySheetsTest, AChainLeavesFromItsEndAndComesFromItsStart) {
    Show("gallery_motion");
    const auto size = [this](std::string_view star) { return At(star).LocalScale().x; };
    Click("Chain/UnpopAll");
    RunSeconds(0.28);
    EXPECT_EQ(size("Chain/First"), 1);
    EXPECT_LT(size("Chain/Third"), 0.5f);
    RunSeconds(0.5);

    Click("Chain/PopAll");
    RunSeconds(0.2);
    EXPECT_GT(size("Chain/First"), 0.9f);
    EXPECT_EQ(size("Chain/Third"), 0);
    RunSeconds(0.5);
    EXPECT_EQ(size("Chain/Third"), 1);
}

TEST_F(GallerySheetsTest, APassingPopLeavesByItselfHoweverItWasStarted) {
    Show("gallery_motion");
    Object& star = At("Once/Prize/Star");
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
    Show("gallery_motion");
    const Rect box = Rectangle::Of(At("Once/Shiny")).WorldBounds();
    const auto share = [&] { return InverseLerp(box.x, box.XMax(), At("Once/Shiny/Light").Position().x); };
    for (int sweep = 0; sweep < 2; ++sweep) {
        EXPECT_TRUE(RunUntil([&] { return share() > 0.95f; }, 1.4));
        EXPECT_TRUE(RunUntil([&] { return share() < 0.01f; }, 0.2));
    }
}

TEST_F(GallerySheetsTest, APanelMakesRoomForTheActionButtonsAndTakesItBack) {
    Show("gallery_motion");
    const Rectangle& card = Rectangle::Of(At("Room/Card"));
    Click("Room/Card/MakeRoom");
    RunSeconds(0.5);
    EXPECT_EQ(card.LowerLeftOffset().y, 200);
    EXPECT_TRUE(At("Room/Left").Active());

    Click("Room/Right");
    RunSeconds(0.5);
    EXPECT_EQ(card.LowerLeftOffset().y, 0);
    EXPECT_FALSE(At("Room/Left").Active() || At("Room/Right").Active());
}

TEST_F(GallerySheetsTest, OrnamentsInRealTimeGoOnWhileTheGameStandsStill) {
    Show("gallery_motion");
    const auto look = [this](std::string_view path) {
        const Object& sign = At(path);
        const Image& image = sign.Get<Image>();
        return std::tuple(sign.LocalRotation(), sign.LocalScale(), image.Alpha(), image.GetSprite());
    };
    const struct {
        const char* path;
        bool realTime;
    } ornaments[] = {{"Endless/Bobble", true}, {"Endless/Swing", true},   {"Endless/Book", true},
                     {"Endless/Twin", true},   {"Endless/Squish", false}, {"Endless/Pulse", false}};
    for (const float scale : {1.0f, 0.0f}) {
        Clock::SetScale(scale);
        for (const auto& [path, realTime] : ornaments) {
            const auto before = look(path);
            RunSeconds(0.6);
            EXPECT_EQ(look(path) != before, realTime || scale > 0) << path << " at " << scale;
        }
    }
}

}
