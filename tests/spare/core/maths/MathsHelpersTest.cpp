#include "core/collections/EnumData.h"
#include "core/maths/EaseUtilities.h"
#include "core/maths/LightweightTransform.h"
#include "spare/core/maths/Barycentric.h"
#include "spare/core/maths/RectExtensions.h"
#include "spare/core/maths/VectorExtensions.h"
#include <gmock/gmock.h>

namespace {

namespace Maths = Quovell::MathUtilities;
namespace Rects = Quovell::RectExtensions;
namespace Rotations = Quovell::QuaternionExtensions;
namespace Vectors = Quovell::Vector3Extensions;
using Quovell::EaseType;
using Quovell::EaseUtilities::Ease;

void ExpectNear(std::initializer_list<std::pair<Vector3, Vector3>> cases) {
    for (int row = 0; const auto& [result, expected] : cases)
        EXPECT_LT(Distance(result, expected), 1e-4f) << "row " << row++ << ": " << Vectors::ToDebugString(result);
}

TEST(MathsHelpers, NumbersComeOutAsKnown) {
    const std::pair<float, float> cases[] = {
        {Maths::ClampToInt(2.99995f), 3},
        {Maths::ClampToInt(-1.99995f), -1.99995f},
        {Maths::ClampToZero(-0.00009f), 0},
        {Maths::ClampToZero(0.0002f), 0.0002f},
        {Maths::ShortestAngle(-180), 180},
        {Maths::ShortestAngle(540), 180},
        {Maths::ShortestAngle(-190), 170},
        {Maths::RoundToMultipleOf(25, 10), 20},
        {Maths::RoundToMultipleOf(35, 10), 40},
        {Maths::FloorToMultipleOf(-0.1f, 0.5f), -0.5f},
        {Maths::FloorToMultipleOf(-1, 10), -10},
        {Maths::QuadraticEvaluate(2, {1, -2, 3}), 3},
        {Quovell::NumericExtensions::CompareTo(1.5f, 2, 0.5f), 0},
        {Quovell::NumericExtensions::CompareTo(1.25f, 2, 0.5f), -1},
        {Maths::Lerp(0, 5, 0.5f), 2},
        {Vectors::SignedVectorAngle(Direction::right, Direction::up, Direction::back), -90},
        {Rotations::SignedAngle(FromEuler(0, 10, 0), FromEuler(0, 40, 0), Direction::up), 30},
        {Rotations::SignedAngle(FromEuler(0, 10, 0), FromEuler(0, 40, 0), Direction::down), -30},
        {EaseUtilities::OutSmallBounce(0.8f), 0.96f},
        {EaseUtilities::InQuartic(0.5f), 0.0625f},
        {EaseUtilities::InExponential(0.5f), 1 / 32.0f},
        {EaseUtilities::OutExponential(0.5f), 31 / 32.0f},
        {EaseUtilities::InOutExponential(0.25f), 1 / 64.0f},
        {Ease(EaseType::InQuad, -0.5f), 0.25f},
        {Ease(EaseType::OutElastic, 2), 1},
        {Ease(EaseType::InBack, 0.5f), -0.0876975f},
        {Ease(EaseType::NONE, 0.3f), 0.3f},
        {Ease(EaseType(-1), 0.3f), 0.3f},
        {Quovell::EaseUtilities::InOutQuadIntergral(1), 1 / 3.0f},
    };
    for (int row = 0; const auto& [result, expected] : cases) EXPECT_NEAR(result, expected, 4e-5) << "row " << row++;
    EXPECT_FALSE(Maths::WithinTolerance(1.5f, 1, 0.5f));
    EXPECT_TRUE(Maths::WithinRange(10.0f, 10.0f, 0.0f));
}

TEST(MathsHelpers, EveryCurveLeadsFromStartToEndInThreeMatchingForms) {
    const std::vector<EaseType>& types = EnumData<EaseType>::Values();
    for (std::size_t i = 0; i < types.size(); ++i) {
        SCOPED_TRACE(NameOf(types[i]));
        EXPECT_NEAR(Ease(types[i], 0), 0, 1e-5);
        EXPECT_NEAR(Ease(types[i], 1), 1, 1e-5);
        if (i % 3 != 2) continue;
        EXPECT_NEAR(Ease(types[i], 0.5f), 0.5f, 1e-5);
        EXPECT_NEAR(Ease(types[i - 1], 0.3f), 1 - Ease(types[i - 2], 0.7f), 1e-5);
    }
}

TEST(MathsHelpers, PointsComeOutAsKnown) {
    const Quovell::Barycentric weights(Vector2(0, 0), Vector2(1, 0), Vector2(0, 1), Vector2(0.25f, 0.25f));
    EXPECT_TRUE(weights.IsInside());
    const Colour mixed = Colours::red * 0.2f + Colours::green * 0.3f + Colours::blue * 0.5f;
    const Quovell::Barycentric shares(Colours::red, Colours::green, Colours::blue, mixed);
    const Vector3 point(1, 2, 3);
    const Matrix mirrored = MakeMatrix({1, 2, 3}, FromEuler(0, 90, 0), {2, -3, 4});
    ExpectNear({
        {{weights.u, weights.v, weights.w}, {0.5f, 0.25f, 0.25f}},
        {{shares.u, shares.v, shares.w}, {0.2f, 0.3f, 0.5f}},
        {weights.Interpolate(Vector3(4, 0, 0), Vector3(0, 4, 0), Vector3(0, 0, 4)), {2, 1, 1}},
        {Maths::GetClosestPointOnLine({0, 1, 0}, Direction::right, {4, 3, 0}), {4, 1, 0}},
        {Maths::QuadraticFromPoints(-1, 6, 1, 2, 2, 3), {1, -2, 3}},
        {{Maths::ClosestPointOnEllipse({0, 5}, 2, 1), 0}, {0, 1, 0}},
        {{Maths::ClosestPointOnEllipse({-0.1f, 0}, 2, 1), 0}, {-2, 0, 0}},
        {Maths::CalculateTorusPosition(90, 0, 1, {5, 1, 7}), {6, 0, 0}},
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
    EXPECT_FALSE(Vectors::ProjectPointOnLine({}, {10, 0, 0}, {-1, 3, 0}));
    EXPECT_FALSE(Vectors::ProjectPointOnLine({}, {}, {1, 0, 0}));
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
    EXPECT_EQ(asked, "from to from to ");
}

TEST(MathsHelpers, AnglesAreSmoothedTheShortWayRound) {
    Vector3 velocity{0, 7, 0};
    const Vector3 next =
        Vectors::SmoothDampAngleIndependentAxis({350, 20, 0}, {10, 20, 0}, velocity, Vector3(0.2f), 0.02f);
    EXPECT_GT(next.x, 350);
    EXPECT_EQ(next.y, 20);
    EXPECT_EQ(velocity.y, 7);
}

TEST(MathsHelpers, VectorsAndRotationsHaveATextForm) {
    EXPECT_EQ(Vectors::ToDebugString(Vectors::TryParse("(1, 2.5, -3)").value()), "(1.00, 2.50, -3.00)");
    EXPECT_EQ(Rotations::TryParse("(0,0,0,1)"), noRotation);
    EXPECT_EQ(Rotations::ToDebugString(noRotation, 1), "(0.0, 0.0, 0.0, 1.0)");
    for (const char* text : {"(1,2)", "1,2,3", "(1,x,3)", "(1,2,3,)", "(", ""})
        EXPECT_FALSE(Vectors::TryParse(text)) << text;
}

TEST(MathsHelpers, RectanglesKeepTheirCentreOrTheirOtherEdges) {
    Rect rect{0, 0, 10, 4};
    EXPECT_FALSE(Rects::Contains(rect, rect));
    EXPECT_EQ(Rects::Scale(rect, 2), (Rect{-5, -2, 20, 8}));
    EXPECT_EQ(Rects::ScaleInverse(rect, 2), (Rect{2.5f, 1, 5, 2}));
    EXPECT_EQ(Rects::TopRight(rect) + Rects::BtmLeft(rect), Rects::BtmRight(rect));
    EXPECT_EQ(Rects::ClampToEdge(rect, {-3, 9}), Rects::BtmLeft(rect));
    EXPECT_TRUE(Rects::ContainsPartial(rect, {12, 5, -4, -4}, true));
    Rects::Clamp(rect, 2, 8, -1, 3);
    EXPECT_EQ(rect, (Rect{2, 0, 6, 3}));
}

TEST(MathsHelpers, APoseMovesTowardsItsTargetByLimitedSteps) {
    const LightweightTransform target({3, 0, 0}, FromEuler(0, 90, 0));
    LightweightTransform pose({}, noRotation);
    pose.SmoothTowards(target, 1, 30, false);
    ExpectNear({
        {pose.Location(), {1, 0, 0}},
        {ToEuler(pose.Orientation()), {0, 30, 0}},
        {LightweightTransform::Lerp(pose, target, 1.5f).Forwards(), Direction::right},
        {LightweightTransform().Up(), Direction::up},
    });
    pose.SmoothTowards(target, 5, 90, false);
    ExpectNear({{pose.Location(), target.Location()}, {pose.Right(), Direction::back}});
}

}
