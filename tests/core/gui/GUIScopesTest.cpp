/*
 * Checks that GUI scopes restore the tint and centre their content.
 */
#include "core/gui/GUIScopes.h"
#include "support/GuiTest.h"

using namespace Quovell;

namespace {

using GUIScopesTest = GuiTest;

TEST_F(GUIScopesTest, ScopesCentreAndPutColoursBack) {
    Gui::Add(*QVCore::Instance(), [] {
        const Gui::Sheet sheet("Sheet", {0, 0, 400, 300});
        {
            const GUIColourScope outer(Colours::red);
            // A false condition changes nothing, so red from the outer scope stays.
            const GUIColourScope inner(/*condition=*/false, Colours::blue);
            EXPECT_EQ(Gui::Tint(), (Gui::Tints{.all = Colours::red}));
            // Even a direct change is undone when the scopes end.
            Gui::Tint().content = Colours::green;
        }
        EXPECT_EQ(Gui::Tint(), Gui::Tints());
        const GUIVerticalCentreScope down;
        const GUIHorizontalCentreScope across;
        Gui::Button("Middle");
    });
    RunFrames(4);
    // The sheet's centre is (200, 150) from the top; touch points count from the bottom.
    EXPECT_LT(glm::distance(Gui::FindTouchPoint("Middle").value(), Vector2(200, 800 - 150)), 2);
}

}
