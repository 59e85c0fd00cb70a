#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "spare/run/cameras/LockedHorizontalFOV.h"
#include "spare/run/cameras/ObliqueCamera.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"

using LensesTest = CoreTest;

TEST_F(LensesTest, ALockedLensWidensOnNarrowScreensOnly) {
    const struct {
        int width, height;
        float fov;
    } cases[] = {{720, 1280, 59.66f}, {1280, 720, 59.66f}, {360, 780, 69.89f}};
    for (const auto& [width, height, fov] : cases) {
        Window::SetSize(width, height);
        RunFrames(1);
        Camera& camera = Make<Camera>();
        camera.GetObject().Add<LockedHorizontalFOV>();
        EXPECT_NEAR(camera.FieldOfView(), fov, 0.01f) << width;
    }
}

TEST_F(LensesTest, AnObliqueCameraShiftsThePictureAlikeAtEveryDepth) {
    Camera& camera = Make<Camera>();
    AddAuthored<ObliqueCamera>(camera.GetObject(), "{ horizontal: 0.5 }");
    RunFrames(1);
    for (const float depth : {2.0f, 50.0f}) {
        const Vector3 seen = camera.WorldToViewport({0, 0, depth});
        EXPECT_NEAR(seen.x, 0.75f, 0.001f);
        EXPECT_NEAR(seen.y, 0.5f, 0.001f);
    }
}
