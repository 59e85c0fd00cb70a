/*
 * Compares number helpers, easing curves and pose steps with values worked out by hand. Single
 * results stand in tables of result and expected value, so a new case is one more row. The curves
 * are also checked as a whole, by properties that hold for each group of three, which ties that
 * test to the order of the enumeration.
 */
#include "core/collections/EnumData.h"
#include "core/maths/EaseUtilities.h"
#include "core/maths/LightweightTransform.h"
#include "core/maths/MathUtilities.h"
#include "support/IsNear.h"

namespace {

namespace Maths = Quovell::MathUtilities;
using Quovell::EaseType;
using Quovell::EaseUtilities::Ease;

TEST(MathsHelpers, NumbersAndPointsComeOutAsKnown) {
    // Several rows sit on a boundary. Ties round to the even multiple, so 25 gives 20 and 35 gives
    // 40; flooring goes downwards, so -1 gives -10; -180 and 540 degrees both become 180. A
    // difference equal to the tolerance still compares as 0. NONE and an unknown ease type return
    // their input.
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
    // The quadratic through (-1, 6), (1, 2) and (2, 3) is x² - 2x + 3; at 2 it gives 4 - 4 + 3 =
    // 3, as in the table above.
    ExpectNear({
        {Maths::GetClosestPointOnLine({0, 1, 0}, Direction::right, {4, 3, 0}), {4, 1, 0}},
        {Maths::QuadraticFromPoints(-1, 6, 1, 2, 2, 3), {1, -2, 3}},
        {{Maths::ClosestPointOnEllipse({0, 5}, 2, 1), 0}, {0, 1, 0}},
        {{Maths::ClosestPointOnEllipse({-0.1f, 0}, 2, 1), 0}, {-2, 0, 0}},
        {Maths::CalculateTorusPosition(90, 0, 1, {5, 1, 7}), {6, 0, 0}},
    });
    // The tolerance is exclusive, as the difference here is exactly 0.5, while the range below
    // includes its ends.
    EXPECT_FALSE(Maths::WithinTolerance(1.5f, 1, 0.5f));
    EXPECT_TRUE(Maths::WithinRange(10.0f, 10.0f, 0.0f));
}

TEST(MathsHelpers, EveryCurveLeadsFromStartToEndInThreeMatchingForms) {
    const std::vector<EaseType>& types = EnumData<EaseType>::Values();
    for (std::size_t i = 0; i < types.size(); ++i) {
        SCOPED_TRACE(NameOf(types[i]));
        EXPECT_NEAR(Ease(types[i], 0), 0, 1e-5);
        EXPECT_NEAR(Ease(types[i], 1), 1, 1e-5);
        // The enumeration lists curves in threes. The third must pass through the middle, and the
        // first two must mirror each other: a square curve gives 0.49 at 0.7, so its partner must
        // give 0.51 at 0.3.
        if (i % 3 != 2) continue;
        EXPECT_NEAR(Ease(types[i], 0.5f), 0.5f, 1e-5);
        EXPECT_NEAR(Ease(types[i - 1], 0.3f), 1 - Ease(types[i - 2], 0.7f), 1e-5);
    }
}

TEST(MathsHelpers, APoseMovesTowardsItsTargetByLimitedSteps) {
    const LightweightTransform target({3, 0, 0}, FromEuler(0, 90, 0));
    LightweightTransform pose({}, noRotation);
    pose.SmoothTowards(target, 1, 30, false);
    // One step covers 1 of 3 units and 30 of 90 degrees. Lerp limits its factor to 1, since 1.5
    // would turn the pose beyond the target.
    ExpectNear({
        {pose.Location(), {1, 0, 0}},
        {ToEuler(pose.Orientation()), {0, 30, 0}},
        {LightweightTransform::Lerp(pose, target, 1.5f).Forwards(), Direction::right},
        {LightweightTransform().Up(), Direction::up},
    });
    // Only 2 units and 60 degrees remain, less than the limits, so the pose lands on the target
    // without overshooting.
    pose.SmoothTowards(target, 5, 90, false);
    ExpectNear({{pose.Location(), target.Location()}, {pose.Right(), Direction::back}});
}

}
