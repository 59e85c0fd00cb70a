/*
 * Builds a scroll view with three pages, drags it with a simulated finger and checks the page, the
 * scroll position and the page buttons after each drag.
 */
#include "common/ui/buttons/QVButton.h"
#include "engine/device/Input.h"
#include "engine/ui/Align.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "menus/widgets/WidgetTest.h"
#include "spare/common/ui/lists/MenuHorizontalScroller.h"
#include <vector>

namespace {

using PageScrollerTest = WidgetTest;

TEST_F(PageScrollerTest, ADragTurnsOnePageOrSpringsBack) {
    auto& view = AddAuthored<Rectangle>(Object::Make("View", m_content), "{ at: fill }").GetObject().Add<ScrollView>();
    view.SetContent(AddAuthored<Rectangle>(Object::Make("Pages", view.GetObject()), "{ at: left, size: [3840, 0] }"));
    view.SetScrolls(Axis::Horizontal, true);
    view.SetScrolls(Axis::Vertical, false);
    auto& scroller = view.GetObject().Add<MenuHorizontalScroller>();
    // The cast must name the field's exact type. The buttons go in before the first frame runs.
    auto& buttons = *static_cast<std::vector<Ref<QVButton>>*>(FindMember(scroller, "pageButtons").Field());
    for (int i = 0; i < 3; ++i) buttons.push_back(Object::Make("Page").Add<QVButton>());
    RunFrames(2);

    // Drags to the left, as fractions of the screen's width, each with the page on which it must end.
    const std::pair<float, int> drags[] = {{0.2f, 1}, {0.45f, 2}, {0.45f, 3}, {0.45f, 3}, {-0.2f, 3}, {-0.45f, 2}};
    // Each drag starts from the page where the one before ended. A fifth of the width springs
    // back, 0.45 turns one page, and page 3 is the last.
    for (const auto& [drag, page] : drags) {
        Input::PutFingerDown(0, middle);
        for (int step = 0; step <= 20; ++step) {
            RunFrames(1);
            Input::MoveFinger(0, middle - Vector2(drag * step / 20, 0));
        }
        RunFrames(1);
        Input::LiftFinger(0);
        // Gives the scroller time to come to rest.
        RunSeconds(1);
        EXPECT_EQ(scroller.PageNumber(), page) << drag;
        // Three pages leave two page widths to scroll, so page 2 stands at 0.5.
        EXPECT_NEAR(view.Position(Axis::Horizontal), (page - 1) / 2.0f, 0.001f);
        EXPECT_FALSE(buttons[page - 1]->Interactable());
    }
}

}
