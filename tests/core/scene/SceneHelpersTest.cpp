/*
 * Tests the helpers that find, copy, order, spawn and destroy objects in a hierarchy, and the
 * debug arrow. The fixture builds one small tree for each test, with an inactive branch, and most
 * results are compared as strings of joined object names, which show membership and order at once.
 */
#include "core/scene/DebugArrow.h"
#include "core/scene/ObjectUtils.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Painter.h"
#include "support/WorldTest.h"

using namespace Quovell;
using namespace Quovell::ObjectUtils;

class Lantern : public Component {
public:
    int m_candles = 0;
    // Listing m_candles here makes it known to the type description, and the copy test expects its
    // value to be carried over.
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

    // The root r has the children b, a and C in this order. Below b is x and below a is y. The
    // constructor switches b off, which makes x inactive as well.
    Object& m_root = Object::Make("r");
    Object &m_b = Object::Make("b", m_root), &m_a = Object::Make("a", m_root), &m_c = Object::Make("C", m_root);
    Object &m_x = Object::Make("x", m_b), &m_y = Object::Make("y", m_a);
};

TEST_F(SceneHelpersTest, FindsComponentsOnlyWhereAsked) {
    const Ref<Lantern> lantern = m_b.Add<Lantern>();
    EXPECT_FALSE(FindObjectOfType<Lantern>());
    EXPECT_EQ(FindObjectOfType<Lantern>(true), lantern);
    EXPECT_FALSE(GetComponentInParent<Lantern>(m_b));
    // The lantern sits on the parent of x, so it is found from there, but not from the sibling a.
    EXPECT_EQ(FindComponentInTree<Lantern>(m_x), lantern);
    EXPECT_FALSE(FindComponentInTree<Lantern>(m_a));
    EXPECT_EQ(Names(GetComponentsInChildrenNonRecursive<Lantern>(m_root, false)), "");
    EXPECT_EQ(FindInChildren(m_root, "x").Get(), &m_x);

    lantern->m_candles = 3;
    lantern->SetEnabled(false);
    const Ref<Lantern> copy = CopyComponent<Lantern>(*lantern, Object::MakeTemplate("Spare"));
    EXPECT_EQ(copy->m_candles, 3);
    // The copy takes over the described field but not the disabled state.
    EXPECT_TRUE(copy->Enabled());
    EXPECT_EQ(FindByName<Lantern>("Spare"), copy);
}

TEST_F(SceneHelpersTest, WalksAndOrdersAHierarchy) {
    std::vector<Ref<Object>> found;
    GetAllChildren_LeafFirst(m_root, found);
    for (const bool skipInactive : {true, false})
        ActionForEachChildAtDepth(m_root, [&](Object& child) { found.push_back(child); }, 1, skipInactive);
    // Leaf first gives x, b, y, a, C without the root. Depth 1 means the grandchildren: y alone if
    // inactive ones are skipped, then x and y.
    EXPECT_EQ(Names(found), "xbyaCyxy");
    EXPECT_DOUBLE_EQ(GetGlobalHierarchyIndex(m_x), 0.3);

    SortChildrenByName(m_root);
    // Capitals sort before small letters, so C comes first.
    EXPECT_EQ(Names(m_root.Children()), "Cab");

    // More than forty siblings make sure that the comparison does not depend on small child
    // indices.
    for (int i = 0; i < 40; ++i) Object::Make("crowd", m_root);
    EXPECT_TRUE(GameObjectsHierarchySort(m_y, m_b) < 0) << "a child comes before its parent's next sibling";
    EXPECT_TRUE(GameObjectsHierarchySort(m_y, m_a) > 0);
}

TEST_F(SceneHelpersTest, ActsOnAllChildren) {
    const int before = m_y.Layer();
    // An unknown layer name changes nothing, and a null root is accepted.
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
    // The children are expected to be gone after a frame, not directly after the call.
    RunFrames(1);
    EXPECT_EQ(Names(m_root.Children()), "");
}

TEST_F(SceneHelpersTest, AnArrowShowsInDevelopmentBuildsAlone) {
    // The head takes its length from the last argument and not from the arrow: a direction of
    // length 5, turned by 90 degrees, gives a vector of length 2.
    EXPECT_LT(glm::distance(DebugArrow::GetArrowHeadDirection({5, 0, 0}, 90, 2), Vector3(0, 0, 2)), 1e-5f);
    Make<Camera>();
    for (const bool development : {false, true}) {
        Device::developmentBuild.Set(development);
        Window::RequestPicture();
        DebugArrow::DrawGizmo({-1, 0, 5}, {2, 0, 0}, Colours::red);
        RunFrames(1);
        // The arrow takes one draw call, so the expected count is 1 in a development build and 0
        // otherwise.
        EXPECT_EQ(Shared<Painter>().DrawCalls(), int(development));
    }
}
