#include "core/scene/DebugArrow.h"
#include "core/scene/ObjectUtils.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Painter.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/ScrollView.h"
#include "spare/core/scene/AnimationExtensions.h"
#include "spare/core/scene/ScreenHelpers.h"
#include "support/FlowText.h"
#include "support/WorldTest.h"

using namespace Quovell;
using namespace Quovell::ObjectUtils;

class Lantern : public Component {
public:
    int m_candles = 0;
    DESCRIBE(Lantern, Component, m_candles)
};
REGISTER_TYPE(Lantern);

class SceneHelpersTest : public WorldTest {
protected:
    SceneHelpersTest() { m_b.SetActive(false); }
    static std::string Names(const auto& objects) {
        std::string names;
        for (const auto& object : objects) names += object->Name();
        return names;
    }

    Object& m_root = Object::Make("r");
    Object &m_b = Object::Make("b", m_root), &m_a = Object::Make("a", m_root), &m_c = Object::Make("C", m_root);
    Object &m_x = Object::Make("x", m_b), &m_y = Object::Make("y", m_a);
};

TEST_F(SceneHelpersTest, FindsComponentsOnlyWhereAsked) {
    const Ref<Lantern> lantern = m_b.Add<Lantern>();
    EXPECT_FALSE(FindObjectOfType<Lantern>());
    EXPECT_EQ(FindObjectOfType<Lantern>(true), lantern);
    EXPECT_FALSE(GetComponentInParent<Lantern>(m_b));
    EXPECT_EQ(FindComponentInTree<Lantern>(m_x), lantern);
    EXPECT_FALSE(FindComponentInTree<Lantern>(m_a));
    EXPECT_EQ(Names(GetComponentsInChildrenNonRecursive<Lantern>(m_root, false)), "");
    EXPECT_EQ(FindInChildren(m_root, "x").Get(), &m_x);

    lantern->m_candles = 3;
    lantern->SetEnabled(false);
    const Ref<Lantern> copy = CopyComponent<Lantern>(*lantern, Object::MakeTemplate("Spare"));
    EXPECT_EQ(copy->m_candles, 3);
    EXPECT_TRUE(copy->Enabled());
    EXPECT_EQ(FindByName<Lantern>("Spare"), copy);
}

TEST_F(SceneHelpersTest, WalksAndOrdersAHierarchy) {
    std::vector<Ref<Object>> found;
    GetAllChildren_LeafFirst(m_root, found);
    for (const bool skipInactive : {true, false})
        ActionForEachChildAtDepth(m_root, [&](Object& child) { found.push_back(child); }, 1, skipInactive);
    EXPECT_EQ(Names(found), "xbyaCyxy");
    EXPECT_DOUBLE_EQ(GetGlobalHierarchyIndex(m_x), 0.3);

    SortChildrenByName(m_root);
    EXPECT_EQ(Names(m_root.Children()), "Cab");

    for (int i = 0; i < 40; ++i) Object::Make("crowd", m_root);
    EXPECT_TRUE(GameObjectsHierarchySort(m_y, m_b) < 0) << "a child comes before its parent's next sibling";
    EXPECT_TRUE(GameObjectsHierarchySort(m_y, m_a) > 0);
}

TEST_F(SceneHelpersTest, ActsOnAllChildren) {
    const int before = m_y.Layer();
    SetLayerRecursively(m_root, "Nowhere");
    SetLayerRecursively(nullptr, "UI");
    EXPECT_EQ(m_y.Layer(), before);
    SetLayerRecursively(m_root, "UI");
    EXPECT_EQ(m_y.Layer(), LayerNamed("UI"));

    SetChildrenActive(m_root, true);
    EXPECT_TRUE(m_x.Active());
    const Object& copy = SpawnPrefab(m_b, {1, 2, 3}, noRotation, m_root);
    EXPECT_EQ(copy.Position(), Vector3(1, 2, 3));
    EXPECT_EQ(Names(m_root.Children()), "baCb(Clone)");
    DestroyChildren(m_root);
    RunFrames(1);
    EXPECT_EQ(Names(m_root.Children()), "");
}

TEST_F(SceneHelpersTest, AClipStopsAtOnceOrWhenItHasFaded) {
    auto& player =
        AddAuthored<ClipPlayer>(m_root, "{ clips: { wave: { wrap: Loop, tracks: { .: { position.x: 2 } } } } }");
    Ref<Running> fading;
    const auto stop = [&](float seconds) {
        player.Play("wave");
        RunFrames(1);
        AnimationExtensions::Stop(player, "wave", seconds, fading);
    };
    stop(0.5f);
    RunSeconds(0.4);
    EXPECT_TRUE(fading && player.IsPlaying("wave"));
    RunSeconds(0.2);
    EXPECT_FALSE(fading || player.IsPlaying("wave"));
    stop(0);
    EXPECT_FALSE(fading || player.IsPlaying("wave"));
}

TEST_F(SceneHelpersTest, AnArrowShowsInDevelopmentBuildsAlone) {
    Make<Camera>();
    for (const bool development : {false, true}) {
        Device::developmentBuild.Set(development);
        Window::RequestPicture();
        DebugArrow::DrawGizmo({-1, 0, 5}, {2, 0, 0}, Colours::red);
        RunFrames(1);
        EXPECT_EQ(Shared<Painter>().DrawCalls(), int(development));
    }
}

TEST_F(SceneHelpersTest, WorksOutScreenAndArrowGeometry) {
    Rectangle& rectangle = Rectangle::Of(m_root);
    rectangle.SetSize({100, 50});
    EXPECT_EQ(RectTransformExtensions::GetPointOnRectEdge(rectangle, {4, 2}), Vector3(50, 12.5f, 0));
    EXPECT_EQ(RectTransformExtensions::GetPointOnRectEdge(rectangle, {0, 0}), Vector3(0));

    std::vector<Ref<Rectangle>> children(9);
    Rectangle& content = Rectangle::Of(m_a);
    RectTransformExtensions::GetImmediateChildren(rectangle, children);
    EXPECT_THAT(children, testing::ElementsAre(nullptr, Ref(content), nullptr));
    content.SetSize({100, 200});
    ScrollView& view = m_root.Add<ScrollView>();
    view.SetContent(content);
    view.SetPosition(Axis::Vertical, 0.25f);
    ScrollRectExtensions::ResetScroll(view);
    EXPECT_EQ(view.Position(Axis::Vertical), 1);
    RectTransformExtensions::ResetToFullscreen(content);
    EXPECT_EQ(content.Size(), rectangle.Size());

    CanvasScaler& scaler = m_root.Add<CanvasScaler>();
    *static_cast<float*>(FindMember(scaler, "match").Field()) = 0.5f;
    for (const auto mode : {CanvasScaler::Mode::Match, CanvasScaler::Mode::Expand, CanvasScaler::Mode::Shrink}) {
        *static_cast<CanvasScaler::Mode*>(FindMember(scaler, "mode").Field()) = mode;
        EXPECT_FLOAT_EQ(CanvasScalerExtensions::GetInvertedScaleFactor(scaler),
                        1 / CanvasScaler::PixelsPerUnit(m_root, Screen::Size()));
    }

    EXPECT_LT(glm::distance(DebugArrow::GetArrowHeadDirection({5, 0, 0}, 90, 2), Vector3(0, 0, 2)), 1e-5f);
}
