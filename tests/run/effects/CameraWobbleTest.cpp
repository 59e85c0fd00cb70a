/*
 * Checks that a wobble moves the camera, dies down and then disables itself with the camera at
 * zero offset.
 */
#include "run/cameras/CameraWobble.h"
#include "support/CoreTest.h"

namespace {

using CameraWobbleTest = CoreTest;

TEST_F(CameraWobbleTest, DiesDownAndLeavesTheCameraInItsPlace) {
    CameraWobble& wobble = Make<CameraWobble>();
    RunFrames(1);
    CameraWobble::WobbleCamera(1, {1, 1}, {0.5f, 0});
    RunSeconds(0.25);
    EXPECT_NEAR(wobble.GetObject().LocalPosition().x, 0.45f, 0.03f);
    // At 6.85 seconds it still runs; by 7.35 it has stopped.
    RunSeconds(6.6);
    EXPECT_TRUE(wobble.Enabled());
    RunSeconds(0.5);
    EXPECT_FALSE(wobble.Enabled());
    EXPECT_EQ(wobble.GetObject().LocalPosition(), Vector3());
}

}
