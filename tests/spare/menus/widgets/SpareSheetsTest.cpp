#include "common/ui/buttons/QVButton.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "menus/widgets/WidgetTest.h"

// Tests the widgets as they are set up in the scene "widgets_spare".
class SpareSheetsTest : public WidgetTest {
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

TEST_F(SpareSheetsTest, AChainLeavesFromItsEndAndComesFromItsStart) {
    Show("spare_ornaments");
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

TEST_F(SpareSheetsTest, APanelMakesRoomForTheActionButtonsAndTakesItBack) {
    Show("spare_panels");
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

TEST_F(SpareSheetsTest, OrnamentsInRealTimeGoOnWhileTheGameStandsStill) {
    Show("spare_ornaments");
    const auto look = [this](std::string_view path) {
        const Object& sign = At(path);
        const Image& image = sign.Get<Image>();
        return std::tuple(sign.LocalRotation(), sign.LocalScale(), image.Alpha(), image.GetSprite());
    };
    const struct {
        const char* path;
        bool realTime;
    } ornaments[] = {{"Endless/Swing", true},
                     {"Endless/Book", true},
                     {"Endless/Twin", true},
                     {"Endless/Squish", false},
                     {"Endless/Pulse", false}};
    for (const float scale : {1.0f, 0.0f}) {
        Clock::SetScale(scale);
        for (const auto& [path, realTime] : ornaments) {
            const auto before = look(path);
            RunSeconds(0.6);
            EXPECT_EQ(look(path) != before, realTime || scale > 0) << path << " at " << scale;
        }
    }
}
