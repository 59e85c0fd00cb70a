/*
 * Checks where widgets end up when the window, the banner or their contents change, and how
 * tooltips and dialogs open and close. The tests act through Window, m_banner, taps and the back
 * key, then run frames or time before they measure, because much of the layout follows a change
 * only later. Measures are screen pixels where ScreenBounds is used and canvas units where Width
 * is used. Some tests stop game time to show that a widget doesn't depend on it.
 */
#include "common/ui/layout/ClampContentWidth.h"
#include "common/ui/layout/MenuContentWidthClamp.h"
#include "common/ui/layout/PackedGridResizer.h"
#include "common/ui/layout/SetCanvasBounds.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "engine/ui/layout/Grid.h"
#include "engine/ui/pointers/HitTest.h"
#include "menus/widgets/WidgetTest.h"
#include "services/adverts/QVVideoButtonHelper.h"
#include "shell/dialogs/ToolTip.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include <functional>
#include <string>

namespace {

using WidgetLayoutTest = WidgetTest;

// Counts the back presses that reach a listener. It is fetched through Shared, so the listener's
// lambda needs no capture.
struct BackPresses {
    int count = 0;
};

Rect SafeZoneOf(Object& page) { return Rectangle::Of(*page.FindChild("SafeZone")).ScreenBounds(); }

TEST_F(WidgetLayoutTest, AllScreensMakeRoomForTheBannerAndKeepTheirNotch) {
    ASSERT_TRUE(SettingBase::SetByName("notch", "0,0,0,80"));
    m_banner.OnCanvasBoundsChanged({.bottom = 150});
    // The smaller banner must not take back the room of the larger one, so 150 is expected below.
    m_banner.OnCanvasBoundsChanged({.bottom = 100});
    // This screen is made after the banner was reported, so it has to pick up the bounds by
    // itself.
    Object& later = Make("overlay");
    RunFrames(2);
    for (Object* screen : {&m_page, &later}) EXPECT_NEAR(SafeZoneOf(*screen).y, 150, 0.1f);

    m_banner.OnRestoreInitialCanvasBounds();
    RunFrames(1);
    EXPECT_NEAR(SafeZoneOf(later).y, 0, 0.1f);
    EXPECT_NEAR(SafeZoneOf(later).YMax(), Screen::Height() - 80, 0.1f);
}

TEST_F(WidgetLayoutTest, ContentStaysNarrowOnAWideScreen) {
    // Gives the layout a second to follow a change before the width is read.
    const auto settledWidth = [&] {
        RunSeconds(1);
        return Rectangle::Of(m_content).Width();
    };
    Window::SetSize(1920, 1080);
    EXPECT_NEAR(settledWidth(), 1536, 1);
    // A banner makes the content lay itself out again. The inset at the sides must neither add up
    // nor get lost by that.
    m_banner.OnCanvasBoundsChanged({.bottom = 150});
    EXPECT_NEAR(settledWidth(), 1536, 1);
    m_banner.OnRestoreInitialCanvasBounds();
    EXPECT_NEAR(settledWidth(), 1536, 1);

    // From here on only real time passes, and the content must still follow the window.
    Clock::SetScale(0);
    Window::SetSize(1080, 1920);
    EXPECT_NEAR(settledWidth(), 1280, 1);
}

// The limit is applied to each rectangle by itself. 0.4 of the page is below it and stays, while
// the full width is cut to 1536. The narrow one comes first to show that its result isn't used for
// the next.
TEST_F(WidgetLayoutTest, ANarrowRectangleListedFirstKeepsItsWidthOnAWideScreen) {
    const std::pair<Ref<Rectangle>, float> rectangles[] = {{Rectangle::Of(Object::Make("Narrow", m_page)), 0.4f},
                                                           {Rectangle::Of(Object::Make("Wide", m_page)), 1}};
    auto& clamp = m_page.Add<MenuContentWidthClamp>();
    for (const auto& [rectangle, share] : rectangles) {
        rectangle->SetAnchors({0, 0}, {share, 1});
        rectangle->SetOffsets({}, {});
        // The cast isn't checked, so its type must match the declared type of transformsToClamp
        // exactly.
        static_cast<std::vector<Ref<Rectangle>>*>(FindMember(clamp, "transformsToClamp").Field())->push_back(rectangle);
    }
    for (const int height : {1080, 1000}) { // the second pass must not undo the inset
        Window::SetSize(1920, height);
        RunSeconds(1);
        EXPECT_NEAR(rectangles[0].first->Width(), 0.4f * Rectangle::Of(m_page).Width(), 1);
        EXPECT_NEAR(rectangles[1].first->Width(), 1536, 1);
    }
}

TEST_F(WidgetLayoutTest, OneRectangleIsClampedFromItsFirstActivationAndGetsItsMarginsBack) {
    Rectangle& parent = Rectangle::Of(Object::Make("Parent"));
    parent.SetSize({1201, 100});
    Rectangle& child = Rectangle::Of(Object::Make("Child", parent.GetObject()));
    child.FillParent();
    child.SetOffsets({10, 0}, {-10, 0});
    auto& clamp = AddAuthored<ClampContentWidth>(child.GetObject(), "{ maximumWidth: 1000 }");
    // No frame has run, so the clamp must act as soon as it is added. The margins become whole
    // units: 1201 - 1000 leaves 201, of which each side gets 100, and 1201 - 200 is 1001.
    EXPECT_EQ(child.Width(), 1001);

    clamp.SetEnabled(false);
    parent.SetSize({800, 100});
    clamp.SetEnabled(true);
    // 800 is below the maximum, so the child gets back its own margins of 10 on each side.
    EXPECT_EQ(child.Width(), 780);
}

TEST_F(WidgetLayoutTest, GridCellsFillTheirRectangle) {
    const struct {
        int children, minWidth;
        Vector2 cell;
    } cases[] = {
        {2, 0, {145, 200}}, {2, 200, {300, 200}}, {1, 400, {300, 200}}, {5, 0, {280 / 3.0f, 95}}, {0, 0, {100, 100}}};
    // Two cells share one row: (300 - 10) / 2 = 145 wide and 200 high. Those 145 are less than a
    // minimum of 200, so the cell takes the whole width. Five cells need two rows of three
    // columns, (300 - 20) / 3 by (200 - 10) / 2. Without children the grid keeps its cell size.
    for (const auto& [children, minWidth, cell] : cases) {
        Object& object = Object::Make("Grid");
        Rectangle::Of(object).SetSize({300, 200});
        for (int i = 0; i < children; ++i) Object::Make("Cell", object);
        const Grid& grid = AddAuthored<Grid>(object, "{ spacing: [10, 10] }");
        AddAuthored<PackedGridResizer>(object, fmt::format("{{ columns: 3, rows: 4, minWidth: {} }}", minWidth));
        RunFrames(2);
        EXPECT_EQ(grid.CellSize(), cell) << children << " of at least " << minWidth;
    }
}

TEST_F(WidgetLayoutTest, ATooltipAtTheEdgeOpensWhollyVisibleAtOnePlace) {
    Object& object = Place("tooltip");
    Rectangle::Of(object).SetAnchors({0.95f, 0.5f}, {0.95f, 0.5f});
    auto& tooltip = object.Get<ToolTip>();
    // The listener has a low priority and returns true, so it comes after the tooltip's own
    // handling of the key.
    BackButtonHandler::Instance().AddBackButtonListener([] { return ++Shared<BackPresses>().count > 0; },
                                                        BackButtonHandler::LowPriority);

    for (int opening = 1; opening <= 3; ++opening) {
        tooltip.Activate();
        RunSeconds(0.5);
        // The tooltip is pushed back just as far as its body would stick out. If that push added
        // up, the second opening would miss the edge.
        EXPECT_NEAR(Rectangle::Of(*object.FindChild("Body")).ScreenBounds().XMax(), Screen::Width(), 0.1f);
        BackButtonHandler::Instance().BackToExit();
        RunSeconds(0.5);
        EXPECT_FALSE(object.Active());
        EXPECT_EQ(Shared<BackPresses>().count, opening) << "the page below hears the key too";
    }
}

TEST_F(WidgetLayoutTest, ATooltipPointsAtItsTargetAndABouncingOneOutlastsTheTap) {
    constexpr Vector2 elsewhere{0.1f, 0.1f};
    Object& object = Place("tooltip");
    auto& tooltip = object.Get<ToolTip>();
    Object& target = Object::Make("Target", m_content);
    const Vector3 place = m_content.Position() + Vector3(0, 100, 0);
    target.SetPosition(place + Vector3(60, 0, 0));
    tooltip.SetArrowTarget(target);
    tooltip.ActivateAtPosition(place);
    RunSeconds(0.5);
    EXPECT_TRUE(AboutEqual(object.Position(), place));
    // The arrow follows the target, 60 to the right, while the tooltip itself stays at the given
    // place.
    EXPECT_NEAR(object.FindChild("Arrow")->Position().x, target.Position().x, 0.01f);

    Input::PutFingerDown(0, elsewhere);
    RunFrames(1);
    Input::LiftFinger(0);
    // Bounce comes after the finger was lifted but before a frame has dealt with it. This is the
    // tap that would otherwise close the tooltip, as the later one does.
    tooltip.Bounce();
    RunSeconds(0.5);
    EXPECT_TRUE(tooltip.IsActive());
    Tap(elsewhere);
    EXPECT_FALSE(tooltip.IsActive());
}

TEST_F(WidgetLayoutTest, AVideoButtonExplainsItsRefusalUntilTheNextTap) {
    Object& button = Place("button_video");
    button.Get<QVVideoButtonHelper>().SetCustomInteractEvaluation([] { return false; });
    button.Get<QVVideoButtonHelper>().SetCustomDisabledText([] { return std::string("Later"); });
    // The tooltip is still hidden at this point, so the search has to include inactive objects.
    const Ref<ToolTip> tooltip = button.FindBelow<ToolTip>(Include::Inactive);
    RunFrames(2);
    for (int i = 0; i < 2; ++i) {
        Tap();
        RunSeconds(0.5);
        ASSERT_TRUE(tooltip->IsActive());
        EXPECT_EQ(tooltip->GetObject().FindBelow<Text>()->GetText(), "Later");
        Tap({0.1f, 0.1f});
        RunSeconds(0.5);
        EXPECT_FALSE(tooltip->IsActive());
    }
}

TEST_F(WidgetLayoutTest, TheSharedDialogOpensAndClosesWhileTheGameStandsStill) {
    m_page.SetActive(false); // keeps the dialog inactive until it has its DialogRoot
    Object& dialog = Place("dialog");
    AddAuthored<DialogRoot>(dialog, "{ identifier: Question }");
    // Takes the dialog out of the inactive page, below which it could never be shown.
    dialog.SetParent({}, Keep::Local);
    Object& panel = *dialog.FindChild("SafeZone/Panel");
    RunFrames(2);
    Clock::SetScale(0);

    // The touch points are looked up only when a way is used, because the panel has to be open for
    // that. Tap expects shares of the screen, hence the division by its size.
    const std::function<void()> ways[] = {
        [&] { Tap(FindTouchPoint("Confirm").value() / Screen::Size()); },
        [&] { BackButtonHandler::Instance().BackToExit(); },
        [&] { Tap(FindTouchPoint("Close").value() / Screen::Size()); },
    };
    for (const auto& close : ways) {
        DialogStack::ShowDialog("Question");
        RunSeconds(0.5);
        ASSERT_TRUE(DialogStack::IsDialogShown());
        EXPECT_EQ(panel.LocalScale(), Vector3(1));
        close();
        RunSeconds(0.5);
        EXPECT_FALSE(DialogStack::IsDialogShown());
        EXPECT_FALSE(panel.Active()); // an active panel would be updated in each frame of a run
    }
}

}
