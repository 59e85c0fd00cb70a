/*
 * Checks the mesh effects on bare vertices, without drawing anything. Quad builds one white
 * rectangle, adds the effect with its authored fields to a new object and passes the vertices
 * through ModifyMesh. The tests then compare single corners of the result, where vertex 0 is the
 * lower left one and vertex 2 the upper right one.
 */
#include "common/ui/effects/BetterOutline.h"
#include "common/ui/effects/Flip.h"
#include "common/ui/effects/Gradient.h"
#include "common/ui/effects/Rotate.h"
#include "engine/ui/drawing/UiVertices.h"
#include "support/FlowText.h"
#include "support/WorldTest.h"
#include <string_view>

namespace {

class MeshEffectsTest : public WorldTest {
protected:
    template <class Effect> static UiVertices Quad(std::string_view fields, const Rect& box = {10, 0, 20, 100}) {
        UiVertices vertices;
        AddQuad(vertices, box, {0, 0, 1, 1}, {255, 255, 255, 255});
        AddAuthored<Effect>(Object::Make("Picture"), fields).ModifyMesh(vertices);
        return vertices;
    }
};

TEST_F(MeshEffectsTest, AGradientRunsBetweenItsEdges) {
    const struct {
        const char* fields;
        float height;
        int lowerLeft, upperRight;
    } cases[] = {
        {"", 100, 0, 255},
        {"scale: 2", 100, 63, 191},
        {"offset: 0.5", 100, 127, 255},
        {"gradientDirection: Horizontal", 100, 255, 0},
        {"flip: true", 100, 255, 0},
        {"", 0, 0, 0},
    };
    // With scale 2 the rectangle covers only the middle half of the gradient, from 0.25 * 255 = 63
    // to 0.75 * 255 = 191. With offset 0.5 the lower edge is at 127 and the upper one is held at
    // 255. A height of 0 must give the lower colour at both corners.
    for (const auto& [fields, height, lowerLeft, upperRight] : cases) {
        const UiVertices quad = Quad<Gradient>(fmt::format("{{ {} }}", fields), {10, 0, 20, height});
        EXPECT_EQ(quad[0].colour.r, lowerLeft) << fields;
        EXPECT_EQ(quad[2].colour.r, upperRight) << fields;
    }
}

// The box has the corners (10, 0) and (30, 100). A quarter turn moves the vertex to another corner
// of the same box; it doesn't turn the long shape on its side.
TEST_F(MeshEffectsTest, TurningAndMirroringMoveTheLowerLeftCorner) {
    EXPECT_EQ(Quad<Rotate>("{ rotation: Quarter }")[0].position, Vector3(10, 100, 0));
    EXPECT_EQ(Quad<Rotate>("{ rotation: ThreeQuarter }")[0].position, Vector3(30, 0, 0));
    EXPECT_EQ(Quad<Flip>("{ flipHorizontal: true }")[0].position, Vector3(30, 0, 0));
}

TEST_F(MeshEffectsTest, AnOutlinePutsItsCopiesInACircleBehind) {
    const UiVertices vertices = Quad<BetterOutline>("{ distance: [2, 3] }");
    const Vector2 corners[] = {{10, 3}, {12, 0}, {10, -3}, {8, 0}, {10, 0}};
    ASSERT_EQ(vertices.size(), 6 * std::size(corners));
    // Each quad takes six vertices, so 6 * i is the lower left corner of copy i. The copies lie 2
    // to the sides and 3 up and down, and the unmoved picture comes last so that it is drawn over
    // them.
    for (std::size_t i = 0; i < std::size(corners); ++i)
        EXPECT_TRUE(AboutEqual(Vector2(vertices[6 * i].position), corners[i])) << i;
}

}
