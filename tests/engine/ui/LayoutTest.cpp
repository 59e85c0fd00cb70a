#include "ScreenTest.h"
#include "engine/ui/layout/Grid.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LineLayout.h"
#include "engine/ui/layout/SizeFitter.h"
#include "support/AllocationCounter.h"

using namespace engine;
using Layouts = ScreenTest;

namespace {

class LayoutSpy : public Component, public RectangleWatcher {
public:
    void OnResized() override {
        ++resized;
        if (grows) Rectangle::Of(*this).SetSizeDelta(Rectangle::Of(*this).SizeDelta() + 1.0f);
    }
    void OnChildrenChanged() override { ++childrenChanged; }

    int resized = 0, childrenChanged = 0;
    bool grows = false;
    DESCRIBE(LayoutSpy, Component)
};
REGISTER_TYPE(LayoutSpy);

}

TEST_F(Layouts, PlaceTheirChildren) {
    // Two children of 50 x 20. The first can be 40 to 100 wide, the second 0 to 200.
    const struct {
        const Type& group;
        const char* fields;
        float width;
        Rect first, second;
    } cases[] = {
        {Row::s_type, "{ spacing: 10 }", 400, {145, 40, 50, 20}, {205, 40, 50, 20}},
        {Row::s_type, "{ align: top left, padding: [5, 8] }", 400, {5, 72, 50, 20}, {55, 72, 50, 20}},
        {Row::s_type, "{ spreadWidths: true }", 400, {75, 40, 50, 20}, {275, 40, 50, 20}},
        {Row::s_type, "{ setWidths: true, align: right }", 400, {100, 40, 100, 20}, {200, 40, 200, 20}},
        {Row::s_type, "{ setWidths: true, spreadWidths: true }", 400, {0, 40, 150, 20}, {150, 40, 250, 20}},
        {Row::s_type, "{ setWidths: true }", 170, {0, 40, 70, 20}, {70, 40, 100, 20}},
        {Row::s_type, "{ setWidths: true, align: left }", 0, {0, 40, 40, 20}, {40, 40, 0, 20}},
        {Column::s_type, "{ setWidths: true, align: bottom }", 150, {25, 20, 100, 20}, {0, 0, 150, 20}},
        {Grid::s_type,
         "{ cellSize: [60, 30], spacing: [10, 5], align: top left }",
         130,
         {0, 70, 60, 30},
         {70, 70, 60, 30}},
        {Grid::s_type,
         "{ cellSize: [60, 30], spacing: [10, 5], align: top left }",
         129,
         {0, 70, 60, 30},
         {0, 35, 60, 30}},
        {Grid::s_type,
         "{ cellSize: [60, 30], constraint: FixedRowCount, count: 2 }",
         400,
         {170, 50, 60, 30},
         {170, 20, 60, 30}},
        {Grid::s_type,
         "{ cellSize: [0, 0], constraint: FixedColumnCount, count: 0 }",
         400,
         {200, 50, 0, 0},
         {200, 50, 0, 0}},
    };
    for (const auto& row : cases) {
        Rectangle& parent = Box({}, {row.width, 100});
        AddAuthored(parent.GetObject(), row.group, row.fields);
        Rectangle& first = Box({}, {50, 20}, parent);
        Box({}, {9, 9}, parent).GetObject().SetActive(false);
        Box({}, {9, 9}, parent).GetObject().Destroy();
        Add<LayoutElement>(Box({}, {9, 9}, parent), "{ ignored: true }");
        Rectangle& second = Box({}, {50, 20}, parent);
        Add<LayoutElement>(first, "{ min: [40, -1], preferred: [100, -1] }");
        Add<LayoutElement>(second, "{ preferred: [200, -1] }");
        Layout::Now(parent);
        EXPECT_THAT(PlaceOf(first), IsAbout(row.first)) << row.fields;
        EXPECT_THAT(PlaceOf(second), IsAbout(row.second)) << row.fields;
    }
}

TEST_F(Layouts, AGridMayPutItsLastRowInTheMiddle) {
    Rectangle& parent = Box({}, {100, 100});
    Add<Grid>(parent, "{ cellSize: [40, 30], spacing: [20, 0], align: top left, lastRowInMiddle: true }");
    for (const float x : {0, 60, 30}) {
        Rectangle& cell = Box({}, {}, parent);
        Layout::Now(parent);
        EXPECT_FLOAT_EQ(PlaceOf(cell).x, x);
    }
}

TEST_F(Layouts, HeightsFollowFromWidthsThroughNestedGroupsInOneFrame) {
    const char* fields = "{ padding: 10, setWidths: true, setHeights: true, spreadWidths: true }";
    Rectangle& panel = Box({}, {440, 0});
    Add<Column>(panel, fields);
    Add<SizeFitter>(panel, "{ height: PreferredSize }");
    Rectangle& inner = Box({}, {}, panel);
    Add<Column>(inner, fields);
    Text& text = Add<Text>(Box({}, {}, inner), "{ text: Ring, size: 100, wrap: true }");
    RunFrames(1);
    EXPECT_FLOAT_EQ(panel.Height(), 160);

    text.SetText("Ring Ring Ring");
    RunFrames(1);
    EXPECT_FLOAT_EQ(panel.Height(), 400);
    panel.SetSize(Axis::Horizontal, 1000);
    RunFrames(1);
    EXPECT_FLOAT_EQ(panel.Height(), 160);

    inner.GetObject().Get<Column>().SetEnabled(false);
    text.SetFontSize(200);
    RunFrames(1);
    EXPECT_FLOAT_EQ(text.GetRectangle().Height(), 120);
}

TEST_F(Layouts, GroupsBehindPlainRectanglesSettleInOneFrame) {
    Rectangle& outermost = Box({}, {100, 100});
    Ref<Rectangle> innermost = outermost;
    for (int depth = 0; depth < 8; ++depth) {
        Add<Row>(*innermost, "{ setWidths: true, spreadWidths: true }");
        innermost = Box({}, {}, Box({}, {}, innermost));
        innermost->FillParent();
    }
    RunFrames(1);
    outermost.SetSize(Axis::Horizontal, 700);
    RunFrames(1);
    EXPECT_EQ(innermost->Width(), 700);
}

TEST_F(Layouts, NoticesComeOnceARoundAndOnlyForChanges) {
    Rectangle& box = Box({}, {10, 10});
    RunFrames(1);
    LayoutSpy& spy = Add<LayoutSpy>(box);
    box.SetSize({10, 10});
    box.SetAnchoredPosition({3, 3});
    RunFrames(1);
    EXPECT_EQ(spy.resized, 0);

    box.SetSize({20, 10});
    box.SetSize({30, 10});
    Box({}, {}, box);
    Box({}, {}, box);
    RunFrames(2);
    EXPECT_EQ(spy.resized, 1);
    EXPECT_EQ(spy.childrenChanged, 1);

    spy.grows = true;
    box.SetSize({40, 10});
    RunFrames(1);
    EXPECT_EQ(spy.resized, 1 + 4);
}

TEST_F(Layouts, AChangingScoreAllocatesNothing) {
    Rectangle& row = Box({}, {500, 100});
    Add<Row>(row, "{ setWidths: true }");
    Text& score = Add<Text>(Box({}, {}, row), "{ outline: 4 }");
    const auto show = [&](std::string_view text) {
        score.SetText(text);
        RunFrames(1);
        m_canvas->Picture();
    };
    for (const char* text : {"<b>0</b> 1,234,567,890 points", "0 9,876,543,210 points"}) show(text);
    const AllocationCounter allocations;
    for (const char* text : {"<b>0</b> 1,234,567,809 points", "12 points"}) show(text);
    EXPECT_EQ(allocations.Count(), 0);
}
