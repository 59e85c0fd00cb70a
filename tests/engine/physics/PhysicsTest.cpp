/*
 * Places colliders and bodies in a small world and checks ray, shape and overlap queries, contact
 * reports and the motion of bodies. Place and MakeFloor put colliders on their objects, MakeBall
 * adds a body to a sphere, and Overlapping turns a query's result into text. Queries see a moved
 * or switched collider at once, without a frame in between, while bodies need Physics::Step or
 * running frames to move. ContactLog sits on an object and records what touches it.
 */
#include "engine/physics/Physics.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "support/AllocationCounter.h"
#include "support/WorldTest.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class ContactLog : public Component, public ContactListener {
public:
    // A line such as "Floor 19" holds the name of the other object and the contact's layer. Tests
    // compare the whole list, so a repeated report shows up as an extra line.
    void OnContact(const Contact& contact) override {
        lines.push_back(fmt::format("{} {}", contact.other->Name(), contact.layer));
    }

    std::vector<std::string> lines;

    DESCRIBE(ContactLog, Component)
};
REGISTER_TYPE(ContactLog);

class PhysicsTest : public WorldTest {
protected:
    static constexpr int floorLayer = 19;

    PhysicsTest() { Shared<WorldSettings>().layers.push_back({floorLayer, "Floor", {"Default"}}); }

    template <class T> static T& Place(std::string name, Vector3 position, int layer = 0) {
        T& collider = Make<T>(std::move(name));
        collider.GetObject().SetPosition(position);
        collider.GetObject().SetLayer(layer);
        return collider;
    }
    static MeshCollider& MakeFloor() {
        MeshCollider& floor = Place<MeshCollider>("Floor", {}, floorLayer);
        floor.SetMesh(Mesh::Quad());
        // Lays the upright quad flat. Its local y then runs along z, so the floor reaches 10 to
        // each side in x and 30 in z.
        floor.GetObject().SetRotation(FromEuler(90, 0, 0));
        floor.GetObject().SetLocalScale({20, 60, 1});
        return floor;
    }
    static RigidBody& MakeBall(Vector3 position) {
        return Place<SphereCollider>("Ball", position).GetObject().Add<RigidBody>();
    }
    static std::string Names(std::span<const Ref<Collider>> colliders) {
        std::set<std::string> names;
        for (const Ref<Collider>& collider : colliders) names.insert(collider->Name());
        return fmt::to_string(fmt::join(names, " "));
    }
    static std::string Overlapping(const Pill& pill) {
        std::array<Ref<Collider>, 10> found;
        return Names(std::span(found).first(Physics::Overlap(pill, found)));
    }
};

TEST_F(PhysicsTest, QueriesMeetEveryKindOfCollider) {
    Place<BoxCollider>("Box", {0, 1, 5}).SetTrigger(true);
    // The sphere takes the largest scale of its axes: the radius is 0.5 * 2 = 1, so the ray along
    // z meets it at 4 although the scale in z is 1.
    Place<SphereCollider>("Sphere", {3, 1, 5}).GetObject().SetLocalScale({1, 2, 1});
    Place<CapsuleCollider>("Capsule", {6, 2, 5});
    MakeFloor();

    // A ray and a pill (a capsule) start at `from`. The pill is 1 wide and 1.5 high.
    const struct {
        Vector3 from, direction;
        const char* name;
        float byRay, byPill;
    } cases[] = {
        {{0, 1, 0}, {0, 0, 3}, "Box", 4.5f, 4},       {{3, 1, 0}, {0, 0, 1}, "Sphere", 4, 3.5f},
        {{6, 8, 5}, {0, -1, 0}, "Capsule", 5, 4.25f}, {{9, 5, 29}, {0, -1, 0}, "Floor", 5, 4.25f},
        {{11, 5, 0}, {0, -1, 0}, nullptr, 0, 0},      {{0, 1, 0}, {}, nullptr, 0, 0},
    };
    for (const auto& [from, direction, name, byRay, byPill] : cases) {
        SCOPED_TRACE(name ? name : "nothing");
        std::array<Hit, 4> rayHits, pillHits;
        // Along z the pill touches 0.5 sooner than the ray, and along y 0.25 + 0.5 = 0.75 sooner,
        // as in 5 and 4.25 for the floor.
        const Pill pill{from - Vector3(0, 0.25f, 0), from + Vector3(0, 0.25f, 0), 0.5f};
        ASSERT_EQ(Physics::CastRay({from, direction}, rayHits, 6), name ? 1 : 0);
        ASSERT_EQ(Physics::Cast(pill, direction, 6, pillHits), name ? 1 : 0);
        if (!name) continue;
        EXPECT_EQ(rayHits[0].GetObject().Name(), name);
        EXPECT_NEAR(rayHits[0].distance, byRay, 0.02);
        EXPECT_NEAR(pillHits[0].distance, byPill, 0.02);
        EXPECT_EQ(Overlapping(Pill::Sphere(from + Normalised(direction) * (byRay - 0.45f), 0.5f)), name);
        EXPECT_EQ(Overlapping(Pill::Sphere(from + Normalised(direction) * (byRay - 0.55f), 0.5f)), "");
    }
    EXPECT_EQ(Overlapping(Pill::Sphere({0, 1, 5}, 0.1f)), "Box"); // the sphere is completely inside the box
    EXPECT_EQ(Overlapping({{0, 1, 5}, {3, 1, 5}, 0.1f}), "Box Sphere");
}

TEST_F(PhysicsTest, QueriesFilterByLayerAndDropWhatDoesNotFit) {
    for (int i = 1; i <= 100; ++i) Place<BoxCollider>(std::to_string(i), {0, 0, i * 20}, i % 50 == 0 ? 15 : 0);
    std::array<Hit, 3> hits{};
    // Boxes 50 and 100 are on layer 15. The third slot keeps its empty value from the braces
    // above.
    EXPECT_EQ(Physics::CastRay({}, hits, infinity, LayerMask::Of(15)), 2);
    EXPECT_FALSE(hits[2].collider);
    EXPECT_EQ(Physics::CastRay({}, hits), 3);
    EXPECT_NEAR(Physics::TestLine({0, 0, 3000}, {}, LayerMask::Of(15))->point.z, 2000.5f, 0.02);
    EXPECT_FALSE(Physics::TestLine({}, {0, 0, 19}));

    BoxCollider& plank = Place<BoxCollider>("Plank", {50, 0, 0});
    plank.SetSize({10, 1, 0});
    plank.GetObject().SetRotation(FromEuler(0, 45, 0));
    EXPECT_NEAR(Physics::TestLine({52, 0, -9}, {52, 0, 9})->point.z, -2, 0.02);
}

TEST_F(PhysicsTest, AColliderOfNoSizeThatCanBeTakesNoRoom) {
    for (const float size : {NAN, infinity, 1e18f, 1e30f}) {
        Place<BoxCollider>("Box", {}).SetSize({1, size, 1});
        Place<SphereCollider>("Sphere", {}).SetRadius(size);
        Place<CapsuleCollider>("Capsule", {}).SetRadius(size);
        Place<BoxCollider>("Moved", {}).SetCentre({0, size, 0});
        MakeFloor().GetObject().SetLocalScale({1, size, 1});
    }
    for (int i = 0; i < 100; ++i) Place<BoxCollider>("Sound", {i * 20, 0, 0});
    RunFrames(2);
    std::array<Hit, 101> hits;
    // The array has room for one more, so a hit on one of the misshapen colliders would show as
    // 101.
    EXPECT_EQ(Physics::CastRay({{-9, 0, 0}, Direction::right}, hits), 100);
}

TEST_F(PhysicsTest, CollidersFollowTheirObjects) {
    Object& holder = Object::Make("Holder");
    BoxCollider& box = Object::Make("Box", holder).Add<BoxCollider>();
    box.SetCentre({0, 1, 0});
    const Pill probe = Pill::Sphere({10, 3.8f, 0}, 0.1f);
    const struct {
        std::function<void()> change;
        bool found;
    } steps[] = {
        {[] {}, false},
        {[&] { holder.SetPosition({10, 3, 0}); }, true},
        {[&] { holder.SetPosition({10, 0, 0}); }, false},
        {[&] { holder.SetLocalScale({1, 3, 1}); }, true},
        {[&] { box.SetEnabled(false); }, false},
        {[&] { box.SetEnabled(true); }, true},
        {[&] { box.GetObject().SetParent({}, Keep::Local); }, false},
        {[&] { box.GetObject().SetParent(holder, Keep::Local); }, true},
    };
    // The steps build on each other. With the holder at y = 3 the box spans 3.5 to 4.5 and holds
    // the probe at 3.8. With the holder at y = 0 and a threefold scale, the centre rises to 3 and
    // the box spans 1.5 to 4.5.
    for (const auto& step : steps) {
        step.change();
        EXPECT_EQ(Overlapping(probe), step.found ? "Box" : "") << &step - steps;
    }
    holder.SetPosition({20, 0, 0});
    EXPECT_EQ(box.WorldBounds(), Bounds::FromSize({20, 3, 0}, {1, 3, 1}));
    holder.DestroyNow();
    EXPECT_EQ(Overlapping(Pill::Sphere({}, 100)), "");
}

TEST_F(PhysicsTest, EachLandingIsToldOnceToBothObjects) {
    const ContactLog& floor = MakeFloor().GetObject().Add<ContactLog>();
    Place<BoxCollider>("Trigger", {2, 1.5f, 2}).SetTrigger(true);
    RigidBody& ball = MakeBall({2, 3, 2});
    const ContactLog& log = ball.GetObject().Add<ContactLog>();
    RunSeconds(5);
    EXPECT_NEAR(ball.Position().y, 0.5f, 0.05);
    // The trigger in the ball's path adds no line, and neither does the long rest on the floor.
    EXPECT_THAT(log.lines, ElementsAre("Floor 19"));
    EXPECT_THAT(floor.lines, ElementsAre("Ball 0"));

    ball.AddImpulse({0, 4, 0});
    EXPECT_EQ(ball.Velocity().y, 4);
    RunSeconds(2);
    EXPECT_THAT(log.lines, ElementsAre("Floor 19", "Floor 19"));
}

TEST_F(PhysicsTest, ASleepingBodyFallsWhenItsFloorIsGone) {
    const std::function<void(Collider&)> removals[] = {
        [](Collider& floor) { floor.SetEnabled(false); },
        [](Collider& floor) { floor.GetObject().SetPosition({500, 0, 0}); },
        [](Collider&) { Physics::SetLayersMeet(floorLayer, 0, false); },
    };
    // Each round makes its own floor. Switching off the pair of layers has to come last, because
    // it stays in force and would let a later ball fall through a new floor.
    for (const auto& remove : removals) {
        MeshCollider& floor = MakeFloor();
        const RigidBody& ball = MakeBall({2, 0.6f, 2});
        RunSeconds(4);
        ASSERT_GT(ball.Position().y, 0);
        remove(floor);
        RunSeconds(1);
        EXPECT_LT(ball.Position().y, -3);
    }
}

TEST_F(PhysicsTest, BodiesMoveOnceForEachStretchOfTime) {
    RigidBody& ball = MakeBall({});
    ball.SetGravity(false);
    ball.SetVelocity({1, 0, 0});
    RunSeconds(1);
    EXPECT_NEAR(ball.Position().x, 1, 0.03);
    for (int frame = 0; frame < 60; ++frame) {
        // A stretch stepped by hand is not simulated again by the frame; if it were, the ball
        // would reach 3 instead of 2.
        Physics::Step(frameTime);
        RunFrames(1);
    }
    EXPECT_NEAR(ball.Position().x, 2, 0.03);

    ball.SetPosition({50, 0, 0});
    ball.Accelerate({0, 0, 10});
    ball.AddTorqueImpulse({0, 1, 0});
    EXPECT_GT(ball.AngularVelocity().y, 1);
    Physics::Step(0.1f);
    Physics::Step(0.1f);
    // The acceleration acts for one step, 10 * 0.1 = 1, and the second step adds nothing. At that
    // speed z grows by 0.1 in each step and ends at 0.2.
    EXPECT_NEAR(ball.Velocity().z, 1, 1e-4);
    EXPECT_EQ(Overlapping(Pill::Sphere({50.2f, 0, 0.2f}, 0.1f)), "Ball");

    ball.SetKinematic(true);
    RunSeconds(1);
    EXPECT_NEAR(ball.Position().x, 50.2f, 1e-3);
}

TEST_F(PhysicsTest, ABodyOwnsTheCollidersBelowItUntilItIsRemoved) {
    MakeFloor();
    Object& runner = Object::Make("Runner");
    Object::Make("Feet", runner).Add<BoxCollider>().GetObject().SetLocalPosition({0, -1, 0});
    runner.SetPosition({2, 4, 2});
    RunFrames(5);
    // The feet have been a fixed collider for some frames, and the new body must take them over.
    // Their centre lies 1 lower, so they rest at 0.5 with the runner at 1.5.
    RigidBody& body = runner.Add<RigidBody>();
    body.SetRotationFrozen(true);
    RunSeconds(2);
    EXPECT_NEAR(runner.Position().y, 1.5f, 0.06);

    body.Remove();
    // Without the body, the feet stay as a fixed box with its top at 1, which holds the ball at 1
    // + 0.5.
    const RigidBody& ball = MakeBall({2, 3, 2});
    RunSeconds(1);
    EXPECT_NEAR(ball.Position().y, 1.5f, 0.06);
}

TEST_F(PhysicsTest, ASteadyFrameAllocatesNothing) {
    MeshCollider& floor = MakeFloor();
    BoxCollider& box = Place<BoxCollider>("Box", {0, 0, 3});
    RigidBody& ball = MakeBall({});
    const auto play = [&] {
        ball.SetPosition({4, 1, 4});
        for (int frame = 0; frame < 100; ++frame) {
            std::array<Hit, 10> hits;
            std::array<Ref<Collider>, 10> found;
            box.SetEnabled(frame % 2);
            floor.GetObject().SetPosition({0, 0, frame * 0.01f});
            Physics::Cast(Pill::Sphere({}, 1), Direction::forward, 5, hits);
            Physics::Overlap(Pill::Sphere({0, 0, 3}, 1), found);
            Physics::Step(frameTime);
            RunFrames(1);
        }
    };
    // The first pass lets the buffers grow to their full size; the second repeats the same work
    // and must manage with that.
    play();
    const AllocationCounter allocations;
    play();
    EXPECT_EQ(allocations.Count(), 0u);
}

}
