/*
 * Checks boxes, planes, rectangles, colours and curves against values worked out by hand, mostly
 * at edges and limits, where a wrong comparison would show.
 */
#include "engine/maths/Bounds.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Rect.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

TEST(Bounds, GrowsAndMeasures) {
    // Centre and half sizes, so the box runs from -1 to 1. Including x = 5 makes it -1 to 5, and
    // Expand(2) adds 1 on each side, which gives -2 to 6.
    Bounds box{{}, Vector3(1)};
    box.Include(Vector3(5, 0, 0));
    box.Expand(2);
    EXPECT_EQ(box, Bounds::FromMinMax({-2, -2, -2}, {6, 2, 2}));
    EXPECT_EQ(box.SquaredDistance({1, 1, 1}), 0);
    // The nearest point is (6, -2, 0), so 3² + 4² = 25.
    EXPECT_EQ(box.SquaredDistance({9, -6, 0}), 25);

    // The centre is scaled to (2, 0, 0), turned, then moved up by 5. The half sizes become 2, and
    // a square turned by 45° needs 2 × 1.4142 along x and z.
    const Bounds turned =
        Bounds{{1, 0, 0}, Vector3(1)}.Transformed(MakeMatrix({0, 5, 0}, FromEuler(0, 45, 0), Vector3(2)));
    EXPECT_LT(Distance(turned.centre, {1.4142f, 5, -1.4142f}), 0.001f);
    EXPECT_LT(Distance(turned.extents, {2.8284f, 2, 2.8284f}), 0.001f);
}

TEST(Bounds, IsHitByRaysThatGrazeOrStartInside) {
    // Grazing a side counts as a hit, and a start inside gives 0. The slanting ray is within the
    // box's x from 2 to 4 and within its z from 5 to 7, so it misses.
    const struct {
        Ray ray;
        std::optional<float> distance;
    } cases[] = {{{{0, 0, -5}, Direction::forward}, 4},  {{{1, 0, -5}, Direction::forward}, 4},
                 {{{2, 0, -5}, Direction::forward}, {}}, {{{0, 0, -5}, Direction::back}, {}},
                 {{{0, 0, 0}, Direction::up}, 0},        {{{-3, 0, -6}, {1, 0, 1}}, {}}};
    for (const auto& [ray, distance] : cases) EXPECT_EQ((Bounds{{}, Vector3(1)}.Raycast(ray)), distance);
}

TEST(Bounds, CountsAsInsideWhenItTouchesAPlane) {
    // The first normal has a length of 3 and must be brought to 1, or the distance of 3 below
    // would be wrong. The second plane faces left, so inside means x up to 4: a box around 5 just
    // touches it, one around 5.1 doesn't.
    const Plane planes[] = {Plane::Through({0, 1, 0}, {0, 3, 0}), Plane::Through({4, 0, 0}, Direction::left)};
    EXPECT_TRUE((Bounds{{5, 0, 0}, Vector3(1)}.InsideOrTouching(planes)));
    EXPECT_FALSE((Bounds{{5.1f, 0, 0}, Vector3(1)}.InsideOrTouching(planes)));
    EXPECT_EQ(planes[0].Raycast({{0, 4, 0}, Direction::down}), 3);
    EXPECT_EQ(planes[0].Raycast({{0, 4, 0}, Direction::up}), std::nullopt);
}

TEST(Rect, KeepsTheOppositeEdgeAndOwnsOnlyItsMinimumEdges) {
    Rect rect{0, 0, 10, 10};
    // The right edge stays at 10, so the width shrinks to 6.
    rect.SetXMin(4);
    rect.SetYMax(6);
    EXPECT_EQ(rect, (Rect{4, 0, 6, 6}));
    // Leaving out the maximum edges means that rectangles side by side share no point.
    EXPECT_TRUE(rect.Contains({4, 0}));
    EXPECT_FALSE(rect.Contains({10, 0}));
    EXPECT_FALSE(rect.Contains({4, 6}));
}

TEST(Colour, IsReadFromHexadecimalAndClampedIntoBytes) {
    EXPECT_EQ(ToText(ParseColour("#ff8000").value()), "#FF8000FF");
    EXPECT_EQ(ToColour32(ParseColour("#01020304").value()), (Colour32{1, 2, 3, 4}));
    for (const char* text : {"", "#", "ff8000", "#ff800", "#ff80zz", "#-f8000"})
        EXPECT_FALSE(ParseColour(text)) << text;
    // 0.5 × 255 = 127.5 is rounded up to 128, and NaN becomes 0.
    EXPECT_EQ(ToColour32({-1, 2, 0.5f, NAN}), (Colour32{0, 255, 128, 0}));
}

TEST(Curve, IsCubicBetweenKeysAndFlatOutside) {
    // The keys are given out of order and must be sorted. Halfway, the value is the mean 0.5 plus
    // (3 + 1) × 2 / 8 from the two slopes, so 1.5.
    const Curve uneven({{4, 1, -1, 0}, {2, 0, 0, 3}});
    // An infinite slope holds the value until the next key.
    const Curve step({{0, 1, 0, infinity}, {1, 5}});
    const struct {
        Curve curve;
        float time, value;
    } cases[] = {{Curve(), 1, 0},
                 {Curve::Line(1, 10, 3, 20), 1.5f, 12.5f},
                 {Curve::Line(1, 10, 3, 20), -4, 10},
                 {Curve::Line(1, 10, 3, 20), 9, 20},
                 {Curve::Line(1, 10, 1, 20), 1, 10},
                 {Curve::Ease(0, 0, 2, 1), 0.5f, 0.15625f},
                 {Curve::Constant(0, 1, 7), 0.3f, 7},
                 {uneven, 3, 1.5f},
                 {step, 0.99f, 1},
                 {step, 1, 5}};
    for (const auto& [curve, time, value] : cases) EXPECT_FLOAT_EQ(curve.Evaluate(time), value) << time;
}

TEST(Curve, KeepsItsKeysInOrderWhenOneMoves) {
    Curve curve = Curve::Ease(0, 0, 1, 1);
    // Moved to time 2, the key now comes after the one at 1, so its new index is returned.
    EXPECT_EQ(curve.ReplaceKey(0, {2, 5}), 1);
    EXPECT_EQ(curve.Evaluate(1.5f), 3);
    EXPECT_THROW(curve.ReplaceKey(2, {}), std::out_of_range);
}

}
