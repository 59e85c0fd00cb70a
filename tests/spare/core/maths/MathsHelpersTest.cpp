/*
 * Checks helpers for vectors, rotations, rectangles and weights in a triangle against values that
 * can be worked out by hand. Results that need rounding go through ExpectNear, while refusals and
 * text forms are compared exactly. Many cases sit on a limit, such as a distance equal to the
 * tolerance or a line without length, because there a small change in a helper shows first.
 */
#include "spare/core/maths/Barycentric.h"
#include "spare/core/maths/RectExtensions.h"
#include "spare/core/maths/VectorExtensions.h"
#include "support/IsNear.h"

namespace {

namespace Rects = Quovell::RectExtensions;
namespace Rotations = Quovell::QuaternionExtensions;
namespace Vectors = Quovell::Vector3Extensions;

TEST(MathsHelpers, PointsComeOutAsKnown) {
    const Quovell::Barycentric weights(Vector2(0, 0), Vector2(1, 0), Vector2(0, 1), Vector2(0.25f, 0.25f));
    EXPECT_TRUE(weights.IsInside());
    // The weights of the mix are its shares of the three colours, so the same sum must give them
    // back.
    const Colour mixed = Colours::red * 0.2f + Colours::green * 0.3f + Colours::blue * 0.5f;
    const Quovell::Barycentric shares(Colours::red, Colours::green, Colours::blue, mixed);
    const Vector3 point(1, 2, 3);
    // One negative scale mirrors the matrix. The sign is reported on x, whichever axis had it, so
    // the scale comes out as -2, 3, 4.
    const Matrix mirrored = MakeMatrix({1, 2, 3}, FromEuler(0, 90, 0), {2, -3, 4});
    // MoveTowards limits each axis by itself: with steps of 2, a way of 5, -5, 1 gives 2, -2, 1.
    // RoundToInt takes halves to the even number, so 2.5 gives 2 and 3.5 gives 4. ProjectToEdge
    // follows the line from 5, 5 to 20, 8, which rises by 1 for each 5 and so meets the edge x =
    // 10 at y = 6.
    ExpectNear({
        {{weights.u, weights.v, weights.w}, {0.5f, 0.25f, 0.25f}},
        {{shares.u, shares.v, shares.w}, {0.2f, 0.3f, 0.5f}},
        {weights.Interpolate(Vector3(4, 0, 0), Vector3(0, 4, 0), Vector3(0, 0, 4)), {2, 1, 1}},
        {Vectors::MoveTowards({}, {5, -5, 1}, {2, 2, 2}), {2, -2, 1}},
        {Vectors::ClampToZero({0.00005f, -1, 2}), {0, -1, 2}},
        {Vectors::ClampToInt({0.99995f, 1.5f, -1}), {1, 1.5f, -1}},
        {Vectors::PointOnCircleWithFixedY({1, 9, 1}, pi / 2, 2, 5), {1, 5, 3}},
        {Vectors::PointOnCircleWithFixedYLHS({1, 9, 1}, pi / 2, 2, 5), {3, 5, 1}},
        {{Vectors::yx(point), Vectors::zx(point).x}, {2, 1, 3}},
        {{Vectors::zy(point), Vectors::yz(point).x}, {3, 2, 2}},
        {{Quovell::Vector2Extensions::FloorToInt({-1.5f, 2.7f}), 0}, {-1, 2, 0}},
        {{Quovell::Vector2Extensions::RoundToInt({2.5f, 3.5f}), 0}, {2, 4, 0}},
        {Vectors::ProjectPointOnLine({}, {10, 0, 0}, {4, 3, 0}).value(), {4, 0, 0}},
        {Vectors::ExtractScaleNegativeX(mirrored), {-2, 3, 4}},
        {Rotations::ExtractRotationFromMatrix(mirrored) * Direction::forward, Direction::right},
        {{Rects::ProjectToEdge(Rect{0, 0, 10, 10}, {5, 5}, {20, 8}), 0}, {10, 6, 0}},
    });
    // The nearest point would lie before the start of the line, so there is no result.
    EXPECT_FALSE(Vectors::ProjectPointOnLine({}, {10, 0, 0}, {-1, 3, 0}));
    EXPECT_FALSE(Vectors::ProjectPointOnLine({}, {}, {1, 0, 0}));
    // A distance equal to the tolerance no longer counts as within it.
    EXPECT_FALSE(Vectors::WithinTolerance({}, {0.5f, 0, 0}, 0.5f));
    EXPECT_FALSE(Vectors::IsValid({0, NAN, 0}) || Rotations::IsValid({INFINITY, 0, 0, 0}));
}

TEST(MathsHelpers, ABlendWorksOutOnlyTheEndsThatItNeeds) {
    std::string asked;
    const auto from = [&] { return asked += "from ", Direction::right; };
    const auto to = [&] { return asked += "to ", Direction::forward; };
    const float half = std::sqrt(0.5f);
    ExpectNear({
        {Vectors::SlerpClamped(from, to, -1), Direction::right},
        {Vectors::SlerpClamped(from, to, 1), Direction::forward},
        {Vectors::SlerpClamped(from, to, 0.5f), {half, 0, half}},
    });
    // At -1 only the start is asked for and at 1 only the end; the blend at 0.5 needs both.
    EXPECT_EQ(asked, "from to from to ");
}

TEST(MathsHelpers, AnglesHaveASignAndAreSmoothedTheShortWayRound) {
    EXPECT_FLOAT_EQ(Vectors::SignedVectorAngle(Direction::right, Direction::up, Direction::back), -90);
    const Quaternion from = FromEuler(0, 10, 0), to = FromEuler(0, 40, 0);
    EXPECT_NEAR(Rotations::SignedAngle(from, to, Direction::up), 30, 4e-5);
    // Seen along the opposite axis, the same turn has the opposite sign.
    EXPECT_NEAR(Rotations::SignedAngle(from, to, Direction::down), -30, 4e-5);

    Vector3 velocity{0, 7, 0};
    const Vector3 next =
        Vectors::SmoothDampAngleIndependentAxis({350, 20, 0}, {10, 20, 0}, velocity, Vector3(0.2f), 0.02f);
    // The short way from 350 to 10 leads up through 360, not down through 180.
    EXPECT_GT(next.x, 350);
    EXPECT_EQ(next.y, 20);
    // The y axis is at its target already, so neither its angle nor its velocity is touched.
    EXPECT_EQ(velocity.y, 7);
}

TEST(MathsHelpers, VectorsAndRotationsHaveATextForm) {
    EXPECT_EQ(Vectors::ToDebugString(Vectors::TryParse("(1, 2.5, -3)").value()), "(1.00, 2.50, -3.00)");
    EXPECT_EQ(Rotations::TryParse("(0,0,0,1)"), noRotation);
    EXPECT_EQ(Rotations::ToDebugString(noRotation, 1), "(0.0, 0.0, 0.0, 1.0)");
    // Refused are a wrong count, missing brackets, a part that is no number and a trailing comma.
    for (const char* text : {"(1,2)", "1,2,3", "(1,x,3)", "(1,2,3,)", "(", ""})
        EXPECT_FALSE(Vectors::TryParse(text)) << text;
}

TEST(MathsHelpers, RectanglesKeepTheirCentreOrTheirOtherEdges) {
    Rect rect{0, 0, 10, 4};
    EXPECT_FALSE(Rects::Contains(rect, rect));
    // Scaling keeps the centre at 5, 2, so doubling the size to 20 by 8 moves the corner to -5,
    // -2.
    EXPECT_EQ(Rects::Scale(rect, 2), (Rect{-5, -2, 20, 8}));
    EXPECT_EQ(Rects::ScaleInverse(rect, 2), (Rect{2.5f, 1, 5, 2}));
    // Here y grows downwards: top right is 10, 0 and bottom left is 0, 4, which add up to 10, 4.
    EXPECT_EQ(Rects::TopRight(rect) + Rects::BtmLeft(rect), Rects::BtmRight(rect));
    EXPECT_EQ(Rects::ClampToEdge(rect, {-3, 9}), Rects::BtmLeft(rect));
    // The negative size spans x from 8 to 12 and y from 1 to 5, which overlaps the rectangle.
    EXPECT_TRUE(Rects::ContainsPartial(rect, {12, 5, -4, -4}, true));
    Rects::Clamp(rect, 2, 8, -1, 3);
    // The sides move in to x 2 and 8 and the lower edge to 3. The top stays at 0, which is already
    // within -1 to 3.
    EXPECT_EQ(rect, (Rect{2, 0, 6, 3}));
}

}
