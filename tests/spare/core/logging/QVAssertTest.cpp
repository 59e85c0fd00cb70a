/*
 * Runs the same list of checks twice, first in an ordinary build and then with the development
 * flag set, and compares what was logged. The first pass must leave no trace, so the expected
 * lines all come from the second.
 */
#include "spare/core/logging/QVAssert.h"
#include "core/maths/LightweightTransform.h"
#include "engine/device/Device.h"
#include "spare/core/logging/QVProfile.h"
#include "support/CoreTest.h"

using namespace Quovell;
using testing::ElementsAre;
using QVAssertTest = CoreTest;

TEST_F(QVAssertTest, ChecksAndStopWatchesWorkInDevelopmentBuildsAlone) {
    const ExpectedErrors logged;
    Object& lamp = Object::Make("Lamp");
    int actions = 0;
    const auto checkAll = [&] {
        QVAssert::True(false, "x", lamp);
        QVAssert::True([&] { return ++actions; }, "holds");
        QVAssert::False(true, "false");
        QVAssert::Error(false, "error", lamp);
        QVAssert::Warn(false, "warned");
        QVAssert::NotInvalidFloat(NAN, "float");
        QVAssert::NotInvalid(Vector3(0, INFINITY, 0), "vector");
        QVAssert::NotInvalid(Quaternion(NAN, 0, 0, 0), "rotation");
        QVAssert::NotInvalid(LightweightTransform({}, {1, 0, 0, NAN}), "pose");
        QVAssert::NotInvalid(lamp, "holds");
        DebugUtilities::ConditionalAction(true, [&] { ++actions; });
        QVProfile::End("never begun");
        QVProfile::Begin("frames");
        RunFrames(3);
        QVProfile::End("frames");
    };
    checkAll();
    // Not even the condition passed as a function has run, so a costly check costs nothing here.
    EXPECT_EQ(actions, 0);
    Device::developmentBuild.Set(true);
    checkAll();
    // One count comes from the condition, the other from the conditional action.
    EXPECT_EQ(actions, 2);
    EXPECT_THAT(logged.Texts(),
                ElementsAre("x - context: Lamp", "false", "error", "float", "vector", "rotation", "pose"));
    // Three frames make 50 ms. Ending a watch that never began logs nothing.
    EXPECT_THAT(logged.OtherLines(), ElementsAre("warned", "frames: 50.00 ms"));
}
