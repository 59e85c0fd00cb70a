/*
 * Tests the geometry of model parts and courses against values worked out by hand. Shapes are
 * built and measured by their volume, which shows holes and wrongly turned faces at once, while
 * senseless parts are only asked for their Fault and never built. Courses are sampled with At,
 * both along the way and at their end, for position and heading.
 */
#include "content/meshes/ModelPart.h"
#include <gmock/gmock.h>

using namespace content;

namespace {

// Returns the volume of a closed surface. The result is wrong if a hole is left or a triangle faces inwards.
float Volume(const Surface& surface) {
    float sum = 0;
    // Each triangle forms a tetrahedron with the origin. The dot product is six times its signed
    // volume, so faces turned to the origin subtract what lies outside the surface.
    for (const Surface::Triangle& triangle : surface.triangles)
        sum += Dot(triangle.corners[0].position, triangle.AreaNormal());
    return sum / 6;
}

TEST(Models, AreClosedAndFaceOutwards) {
    // The volumes show how sizes are read. The capsule's 4 is its full height with both caps: a
    // cylinder of height 2 gives 6.28 and the caps 4.19, together 10.47. The copies give 3 cubes,
    // doubled by the mirror to 6.
    const struct {
        const char* name;
        ModelPart part;
        float volume;
    } cases[] = {
        {"box", {.box = Vector3(1, 2, 3)}, 6},
        {"round box", {.box = Vector3(2), .bevel = 1, .steps = 12}, 4.19f},
        {"ball", {.ball = Vector3(1, 2, 1)}, 8.38f},
        {"cylinder", {.cylinder = Vector2(1, 2)}, 6.28f},
        {"cone", {.cone = Vector2(1, 3)}, 3.14f},
        {"capsule", {.capsule = Vector2(1, 4)}, 10.47f},
        {"torus", {.torus = Vector2(2, 0.5f)}, 9.87f},
        {"hollow outline", {.prism = {{0, 0}, {2, 0}, {2, 1}, {1, 1}, {1, 2}, {0, 2}}, .depth = 2}, 6},
        {"tube", {.tube = {{0, 0, 0, 0.2f}, {3, 0, 4, 0.2f}}}, 0.657f},
        {"mirrored copies", {.box = Vector3(1), .copies = ModelPart::Copies{3, {2, 0, 0}}, .mirror = true}, 6},
    };
    for (auto [name, part, volume] : cases) {
        Loader loader;
        // A polygon of 64 sides has about 99.8 % of the area of its circle, so the rounding stays
        // well within the 2 % allowed below.
        part.sides = 64;
        part.at = {5, 6, 7}; // away from the origin, a hole changes the volume a lot
        EXPECT_NEAR(Volume(part.Build({}, loader)), volume, volume * 0.02f) << name;
    }
}

TEST(Models, ThatMakeNoSenseAreRefused) {
    // The prism's corners are in an order that makes its first and third edges cross at (0.5,
    // 0.5).
    const struct {
        ModelPart part;
        const char* fault;
    } cases[] = {
        {{.box = Vector3(1), .ball = Vector3(1)}, "one shape"},
        {{.cone = Vector2(1), .lathe = {{1, 0}, {0, 1}}}, "one shape"},
        {{.prism = {{0, 0}, {1, 1}, {1, 0}, {0, 1}}}, "crosses itself"},
        {{.box = Vector3(1), .copies = ModelPart::Copies{.count = -1}}, "below 0"},
        {{.box = Vector3(1), .scatter = ModelPart::Scatter{.count = -1}}, "below 0"},
        {{.cylinder = Vector2(0, 2)}, "above 0"},
        {{.ball = Vector3(1, -1, 1)}, "above 0"},
        {{.tube = {{0, 0, 0, 0}, {0, 1, 0, 0}}}, "above 0"},
    };
    for (const auto& [part, fault] : cases) EXPECT_THAT(std::string(part.Fault()), testing::HasSubstr(fault));
}

TEST(Courses, HeadWhereTheyGoAllAlongACorkscrew) {
    const Course course({{.length = 90, .roll = 360, .coil = 6}});
    // Halfway along, the roll has reached 180 degrees, so the course is at the top of a circle of
    // radius 6: 2 * 6 = 12.
    EXPECT_NEAR(course.At(45).position.y, 12, 0.001f);
    for (float distance = 1; distance < 90; ++distance) {
        const Vector3 way = course.At(distance + 0.1f).position - course.At(distance - 0.1f).position;
        EXPECT_LT(Angle(way, course.At(distance).rotation * Direction::forward), 0.5f) << distance;
    }
}

TEST(Courses, EndWhereTheirStretchesLead) {
    // A quarter turn of length 12 pi has the radius 12 pi / (pi / 2) = 24, hence the end at (24,
    // 0, 24). Bank, roll and loop must be level again at the end, because the whole rotation is
    // compared and not just the heading.
    const struct {
        Course::Stretch stretch;
        Vector3 end, heading;
    } cases[] = {
        {{.length = 12 * pi, .turn = 90, .bank = 20}, {24, 0, 24}, Direction::right},
        {{.length = 32, .rise = 6}, {0, 6, 32}, Direction::forward},
        {{.length = 80, .loop = 360, .aside = 8}, {8, 0, 0}, Direction::forward},
        {{.length = 60, .roll = 360}, {0, 0, 60}, Direction::forward},
        {{.length = 90, .roll = -360, .coil = 6}, {0, 0, 90}, Direction::forward},
    };
    for (const auto& [stretch, end, heading] : cases) {
        const Course::Pose pose = Course({stretch}).At(stretch.length);
        EXPECT_LT(Distance(pose.position, end), 0.001f);
        EXPECT_LT(Angle(pose.rotation, LookRotation(heading)), 0.1f);
    }
}

}
