/*
 * Checks how a camera maps between world, viewport and screen, what its frustum holds, how the
 * main camera is found, and that a shake leaves no offset behind. The tests share the fixture's
 * camera, whose simple pose and narrow screen let the expected numbers be worked out by hand.
 */
#include "engine/graphics/Camera.h"
#include "engine/device/Window.h"
#include "engine/graphics/renderers/PositionShake.h"
#include "support/WorldTest.h"

using namespace engine;

namespace {

MATCHER_P(IsAbout, expected, fmt::format("is about ({}, {}, {})", expected.x, expected.y, expected.z)) {
    *result_listener << fmt::format("it is ({}, {}, {})", arg.x, arg.y, arg.z);
    return Distance(arg, expected) < 0.01f;
}

// Test fixture with a disabled camera at (0, 1, 0), which looks along +x with a field of view of 90 degrees. The screen
// has 400 × 800 pixels.
class CameraTest : public WorldTest {
protected:
    CameraTest() {
        Window::SetSize(400, 800);
        m_camera.SetEnabled(false);
        m_camera.SetFieldOfView(90);
        m_camera.GetObject().SetPose({0, 1, 0}, FromEuler(0, 90, 0));
    }

    Camera& m_camera = Make<Camera>();
};

TEST_F(CameraTest, ConvertsBothWays) {
    // At depth 10, the view reaches 10 up and, as the screen is half as wide as high, 5 to the
    // side. So (10, 11, -5) is the upper right corner, (400, 800). A point behind the camera is
    // mirrored: 2 up at depth -4 lands at height 200, below the middle.
    const struct {
        bool orthographic;
        Vector3 world, screen;
    } cases[] = {
        {false, {10, 1, 0}, {200, 400, 10}},    {false, {10, 11, -5}, {400, 800, 10}},
        {false, {2, 0, 0.5f}, {100, 200, 2}},   {false, {-4, 3, 0}, {200, 200, -4}},
        {true, {10, 6, -2.5f}, {400, 800, 10}}, {true, {70, -1.5f, 0}, {200, 200, 70}},
    };
    for (const auto& [orthographic, world, screen] : cases) {
        m_camera.SetOrthographic(orthographic);
        EXPECT_THAT(m_camera.WorldToScreen(world), IsAbout(screen));
        EXPECT_THAT(m_camera.ScreenToWorld(screen), IsAbout(world));
        const Ray ray = m_camera.ScreenToRay(screen);
        // The dot product is the point's distance along the ray, negative for the point behind the
        // camera.
        EXPECT_THAT(ray.PointAt(Dot(world - ray.origin, ray.direction)), IsAbout(world));
    }
}

TEST_F(CameraTest, AWrittenProjectionStaysAndMovesThePicture) {
    Matrix projection = m_camera.Projection();
    // Shifts x by 0.5 in the range from -1 to 1, which is 0.25 of the viewport: 0.5 becomes 0.75.
    projection[2][0] = 0.5f;
    projection[2][1] = 0.2f;
    m_camera.SetProjection(projection);
    // Must change nothing, now that the projection has been written.
    m_camera.SetFieldOfView(20);
    EXPECT_THAT(m_camera.WorldToViewport({10, 1, 0}), IsAbout(Vector3(0.75f, 0.6f, 10)));
    EXPECT_THAT(m_camera.ViewportToWorld({0.75f, 1.1f, 10}), IsAbout(Vector3(10, 11, 0)));
}

TEST_F(CameraTest, FrustumPlanesHoldWhatIsSeen) {
    const auto sees = [&](Vector3 point) { return Bounds{point}.InsideOrTouching(m_camera.FrustumPlanes()); };
    for (const Vector3& point : {Vector3(10, 10, 4), Vector3(990, 1, 0)}) EXPECT_TRUE(sees(point));
    for (const Vector3& point : {Vector3(10, 12, 0), {10, 1, 6}, {-1, 1, 0}, {1010, 1, 0}}) EXPECT_FALSE(sees(point));
}

TEST_F(CameraTest, TheMainOneIsBelowTheTag) {
    EXPECT_FALSE(Camera::Main());
    Object& holder = Object::Make("Holder");
    holder.SetTag("GameCamera");
    m_camera.GetObject().SetParent(holder);
    EXPECT_EQ(Camera::Main().Get(), &m_camera);
}

TEST_F(CameraTest, AShakeEndsWhereItBeganAlsoWhenStartedAgain) {
    Object& object = m_camera.GetObject();
    PositionShake& shake = object.Add<PositionShake>();
    shake.Start(0.5f, {1, 1, 0});
    RunFrames(5);
    shake.Pause();
    const Vector3 paused = object.LocalPosition();
    RunSeconds(1);
    EXPECT_EQ(object.LocalPosition(), paused);
    EXPECT_NE(paused, Vector3(0, 1, 0));

    // Starts from the displaced position, which must not become the new resting place.
    shake.Start(0.5f, {1, 1, 0});
    RunSeconds(0.6);
    EXPECT_EQ(object.LocalPosition(), Vector3(0, 1, 0));
}

}
