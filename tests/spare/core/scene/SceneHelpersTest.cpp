/*
 * Tests helpers for placing, sorting, measuring, picking, fading and laying out scene objects.
 * Each test builds a small scene with known sizes and positions, so that the expected figures can
 * be worked out by hand. Where a helper reports on screen positions, the test compares it with the
 * camera's own projection. The fading test is the one that lets time pass.
 */
#include "core/maths/LightweightTransform.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/device/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/SphereCollider.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "spare/core/collections/IntStorage.h"
#include "spare/core/scene/AnimationExtensions.h"
#include "spare/core/scene/LayerMaskExtensions.h"
#include "spare/core/scene/PhysicsUtilities.h"
#include "spare/core/scene/ScreenHelpers.h"
#include "spare/core/scene/TransformUtils.h"
#include "spare/core/scene/TypeExtensions.h"
#include "support/FlowText.h"
#include "support/WorldTest.h"

using namespace Quovell;
using SceneHelpersTest = WorldTest;

static_assert(TypeExtensions::isDelegate<Callback<void()>> && !TypeExtensions::isDelegate<int*>);

TEST_F(SceneHelpersTest, APlacementIsKeptCopiedAndReset) {
    Object &parent = Object::Make("Parent"), &child = Object::Make("Child"), &twin = Object::Make("Twin");
    parent.SetPosition({5, 0, 0});
    child.SetPose({1, 2, 3}, FromEuler(0, 90, 0));
    child.SetLocalScale(Vector3(2));
    // The local position (1, 2, 3) is kept, so under a parent at x 5 the child moves to (6, 2, 3)
    // in the world. The twin gets the same local values but has no parent, and so stays at (1, 2,
    // 3).
    TransformUtils::ParentAndRetainLocalTransform(child, parent);
    TransformUtils::CopyLocalTransform(twin, child);
    EXPECT_EQ(child.Position(), Vector3(6, 2, 3));
    EXPECT_EQ(twin.Position(), Vector3(1, 2, 3));
    EXPECT_EQ(twin.LocalScale(), Vector3(2));

    const LightweightTransform pose(child);
    TransformUtils::ResetTransformToIdentity(child);
    EXPECT_EQ(child.Position(), parent.Position());
    pose.ApplyTo(child);
    EXPECT_EQ(LightweightTransform(child), pose);

    EXPECT_EQ(TransformUtils::GetParentsSceneHierarchy(child), "Parent/");
    EXPECT_FALSE(TransformUtils::IsParentOf(child, child));
    // One flat axis is not yet a zero scale; all three must be 0. The child's own scale is not
    // zero, so the answer below comes from its parent.
    parent.SetLocalScale({0, 1, 1});
    EXPECT_FALSE(TransformUtils::HasZeroScale(child));
    parent.SetLocalScale({});
    EXPECT_TRUE(TransformUtils::HasZeroScale(child));
}

TEST_F(SceneHelpersTest, LayersCountModulo32) {
    LayerMask mask;
    // Layer 33 wraps to 1, and so does -31, since -31 + 32 = 1. The plain C++ remainder would
    // leave -31 negative.
    Quovell::LayerMaskExtensions::AddLayer(mask, 33);
    EXPECT_EQ(mask, LayerMask::Of(1));
    EXPECT_TRUE(Quovell::LayerMaskExtensions::IncludesLayer(mask, -31));
    Quovell::LayerMaskExtensions::RemoveLayer(mask, 1);
    EXPECT_EQ(mask, LayerMask());
}

TEST_F(SceneHelpersTest, ChildrenAreSortedAndMeasured) {
    Object& list = Object::Make("List");
    list.Add<Rectangle>().SetSize({10, 100});
    for (const int number : {3, 1, 2}) {
        Object& row = Object::Make(std::to_string(number), list);
        row.Add<IntStorage>().SetValue(number);
        row.Add<Rectangle>().SetSize({number * 20, 10});
    }
    std::vector<Ref<IntStorage>> scratch;
    TransformUtils::SortImmediateChildrenOfType(
        list, [](const IntStorage& a, const IntStorage& b) { return a.GetValue() < b.GetValue(); }, scratch);
    EXPECT_EQ(list.Child(0)->Name() + list.Child(1)->Name() + list.Child(2)->Name(), "123");
    // The list's own rectangle counts as well as its rows: the width of 60 comes from row 3, 3 *
    // 20, and the height of 100 from the list.
    EXPECT_EQ(TransformUtils::CalculateBoundingRect(list).Size(), Vector2(60, 100));

    const Camera& camera = Make<Camera>();
    list.SetPosition({0, 0, 200});
    const Rect seen = TransformUtils::CalculateScreenRect(list, camera);
    // The corners at 5 and 50 are half of the list's own 10 by 100. Unlike the bounding rectangle
    // above, the rows play no part.
    EXPECT_LT(glm::distance(seen.Min(), Vector2(camera.WorldToScreen({-5, -50, 200}))), 0.01f);
    EXPECT_LT(glm::distance(seen.Max(), Vector2(camera.WorldToScreen({5, 50, 200}))), 0.01f);
    // The camera's object has no rectangle, which gives an empty result.
    EXPECT_EQ(TransformUtils::CalculateScreenRect(camera.GetObject(), camera), Rect());
}

TEST_F(SceneHelpersTest, APickFindsTheNearestObjectWithTheTag) {
    const Camera& camera = Make<Camera>();
    Object &far = Make<SphereCollider>().GetObject(), &near = Make<SphereCollider>().GetObject();
    far.SetPosition({0, 0, 9});
    far.SetTag("Movable");
    // Both spheres lie on the line through the screen point, this one in front. Asking for a tag
    // must look past it to the one behind.
    near.SetPosition({0, 0, 4});
    const Vector2 centre = camera.WorldToScreen(near.Position());
    using Quovell::PhysicsUtilities::ProjectScreenPointToGameObject;
    EXPECT_EQ(ProjectScreenPointToGameObject(camera, centre).Get(), &near);
    EXPECT_EQ(ProjectScreenPointToGameObject(camera, centre, "Movable").Get(), &far);
    EXPECT_FALSE(ProjectScreenPointToGameObject(camera, {}));
}

TEST_F(SceneHelpersTest, AClipStopsAtOnceOrWhenItHasFaded) {
    Object& root = Object::Make("Root");
    auto& player =
        AddAuthored<ClipPlayer>(root, "{ clips: { wave: { wrap: Loop, tracks: { .: { position.x: 2 } } } } }");
    Ref<Running> fading;
    // Stop puts the fading routine into the shared Ref, which is empty again when the fade is over
    // or when no time was asked for.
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

TEST_F(SceneHelpersTest, WorksOutScreenGeometry) {
    Object& root = Object::Make("Root");
    Object::Make("Plain", root);
    Object& list = Object::Make("List", root);
    Object::Make("Plain", root);
    Rectangle& rectangle = Rectangle::Of(root);
    rectangle.SetSize({100, 50});
    // The direction (4, 2) divided by its larger part is (1, 0.5); times the half size (50, 25)
    // that is (50, 12.5). A zero direction gives the centre.
    EXPECT_EQ(RectTransformExtensions::GetPointOnRectEdge(rectangle, {4, 2}), Vector3(50, 12.5f, 0));
    EXPECT_EQ(RectTransformExtensions::GetPointOnRectEdge(rectangle, {0, 0}), Vector3(0));

    // Starts with nine entries to show that the list is cut to the three children. A child without
    // a rectangle keeps its place as null.
    std::vector<Ref<Rectangle>> children(9);
    Rectangle& content = Rectangle::Of(list);
    RectTransformExtensions::GetImmediateChildren(rectangle, children);
    EXPECT_THAT(children, testing::ElementsAre(nullptr, Ref(content), nullptr));
    content.SetSize({100, 200});
    ScrollView& view = root.Add<ScrollView>();
    view.SetContent(content);
    view.SetPosition(Axis::Vertical, 0.25f);
    ScrollRectExtensions::ResetScroll(view);
    EXPECT_EQ(view.Position(Axis::Vertical), 1);
    RectTransformExtensions::ResetToFullscreen(content);
    EXPECT_EQ(content.Size(), rectangle.Size());

    CanvasScaler& scaler = root.Add<CanvasScaler>();
    *static_cast<float*>(FindMember(scaler, "match").Field()) = 0.5f;
    *static_cast<Vector2*>(FindMember(scaler, "reference").Field()) = Screen::Size() * Vector2(1, 2);
    // The reference is as wide as the screen and twice as high, so the inverse ratios are 1 and 2
    // whatever the screen size. Expand takes the larger and Shrink the smaller. Match at 0.5 gives
    // log2(3), about 1.58, not the plain middle of 1.5.
    for (const auto& [mode, factor] : {std::pair(CanvasScaler::Mode::Match, std::log2(3.0f)),
                                       {CanvasScaler::Mode::Expand, 2.0f},
                                       {CanvasScaler::Mode::Shrink, 1.0f}}) {
        *static_cast<CanvasScaler::Mode*>(FindMember(scaler, "mode").Field()) = mode;
        EXPECT_FLOAT_EQ(CanvasScalerExtensions::GetInvertedScaleFactor(scaler), factor);
    }
}
