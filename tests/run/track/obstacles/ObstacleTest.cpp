/*
 * Sets obstacles before a runner in a live game and checks what a hit does to both sides.
 * Obstacles come from the generator's pool by template name, so the tests also cover their way
 * back to it and their state when they are used again. Some tests ask the resolver or the wall
 * directly, others let the runner run into the obstacle and wait until it no longer shows.
 */
#include "common/AppModes.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/obstacles/ObstacleGenerator.h"
#include "run/track/obstacles/Wall.h"
#include "support/BootedGameTest.h"

using Outcome = CollisionResolver::ResolutionType;

namespace {

// Test fixture with a run on its first track piece, which is empty.
class ObstacleTest : public BootedGameTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(Boot());
        AppModes::RequestMode(AppMode::Game);
        // The tracker is null until the run has begun, and the helpers below dereference it
        // unchecked.
        ASSERT_TRUE(RunUntil([] { return Zolt::Tracker() && Runner().TrackPosition() > 1; }));
    }

    static ZoltSplineTracker& Runner() { return *Zolt::Tracker(); }
    static ObstacleGenerator& Obstacles() { return *Scene::FindFirst<ObstacleGenerator>(); }
    // Takes the way the game does, from template to generator, instead of building an object by
    // hand. The pool must have one to give, because the result is dereferenced at once.
    static Obstacle& Place(std::string_view name, const LightweightTransform& at) {
        const Ref<Object> source = Obstacles().Pool()->FindTemplate(name);
        return Obstacles()
            .GenerateSpawnable(source, at, TrackGenerator::Instance(), Runner().CurrentSpline())
            ->Get<Obstacle>();
    }
    static Obstacle& PlaceAhead(std::string_view name, float distance) {
        const LightweightTransform here = Runner().IdealPosition();
        // Measured in a straight line from where he is now, which meets his path only as long as
        // the track doesn't bend.
        return Place(name, {here.Location() + here.Forwards() * distance, here.Orientation()});
    }
    // An obstacle can vanish in two ways, by being deactivated or by its renderer being switched
    // off, so both have to be looked at.
    static bool Shows(const Obstacle& obstacle) {
        return obstacle.Active() && obstacle.GetObject().Get<Renderer>().Enabled();
    }
};

}

TEST_F(ObstacleTest, RingsAndTheMomentAfterAHitHelpAgainstMinesAndSpikesButNotAgainstWalls) {
    using enum Outcome;
    // The outcomes stand in the order of the three calls below: no rings, rings held, and rings
    // held just after a hit. For the mine that is death, a stumble and nothing, while the short
    // wall kills in all three.
    const struct {
        const char* name;
        Outcome bare, withRings, ghosted;
    } cases[] = {{"track_mine", ZoltDeath, ZoltStumble, Nothing},
                 {"spike_pit", ZoltDieForwards, ZoltStumble, Nothing},
                 {"short_wall", ZoltDeath, ZoltDeath, ZoltDeath}};
    for (const auto& [name, bare, withRings, ghosted] : cases) {
        CollisionResolver& resolver = *PlaceAhead(name, 30).GetCollisionResolver();
        EXPECT_EQ(resolver.Resolve(*Runner().CurrentState(), false, false), bare) << name;
        EXPECT_EQ(resolver.Resolve(*Runner().CurrentState(), true, false), withRings) << name;
        EXPECT_EQ(resolver.Resolve(*Runner().CurrentState(), true, true), ghosted) << name;
    }
}

TEST_F(ObstacleTest, AMineCostsTheRingsAndClearsUpAfterItsBlast) {
    RingStorage::SetHeldRings(10);
    const Obstacle& mine = PlaceAhead("track_mine", 4);
    // The mine stands 4 units ahead, so he reaches it well within the 2 seconds.
    ASSERT_TRUE(RunUntil([&] { return !Shows(mine); }, 2));
    EXPECT_FALSE(Runner().IsDead());
    EXPECT_EQ(RingStorage::HeldRings(), 0);

    const SpawnPool& support = *SpawnPool::Named("ObstaclesSupport");
    EXPECT_EQ(support.HandedOut().size(), 6u); // the explosion and five fragments
    // The support objects must find their way back to their pool by themselves, as nothing here
    // asks them to.
    RunSeconds(2.1);
    EXPECT_TRUE(support.HandedOut().empty());
}

TEST_F(ObstacleTest, TheBoostedRunnerBreaksThemAllAndTheyComeBackWhole) {
    EventDispatch::GenerateEvent("OnVriskStarted", 10.0f);
    ASSERT_TRUE(RunUntil(&Zolt::IsBoosting));
    for (const char* name : {"solid_wall", "spike_pit", "track_mine", "tall_wall_wide"}) {
        Obstacle& obstacle = PlaceAhead(name, 4);
        // Half a second is enough for 4 units at the boosted speed.
        EXPECT_TRUE(RunUntil([&] { return !Shows(obstacle); }, 0.5)) << name;
        // Sends the broken obstacle back, so that the next one placed may be the same object. It
        // must show again, which it wouldn't if the broken state were kept. The new one is put 50
        // units down, out of his way.
        obstacle.RequestDestruction();
        EXPECT_TRUE(Shows(Place(name, {Vector3(0, -50, 0), noRotation}))) << name;
    }
    EXPECT_FALSE(Runner().IsDead());
    // Just two of the four obstacles raise this event.
    EXPECT_EQ(m_events->Count("OnSmashThrough"), 2);
}

TEST_F(ObstacleTest, HowAWallIsHitDoesNotDependOnWhereItStands) {
    for (const float heading : {0.0f, 90.0f, 180.0f, 270.0f}) {
        // Position and heading change together: at 90 degrees the wall stands at (270, -10, 500).
        // A check that used world axes instead of the wall's own would fail there.
        const LightweightTransform at({heading * 3, heading - 100, 500}, FromEuler(0, heading, 0));
        const Wall& wall = dynamic_cast<Wall&>(Place("solid_wall", at));
        // Half a unit before the wall, on the side from which a runner with its heading would
        // come.
        const Vector3 before = at.Location() - at.Forwards() * 0.5f;
        EXPECT_FALSE(wall.IsClippedFromSide(before + at.Right() * 1.1f, 0.1f)) << heading;
        // The offsets differ on purpose: 1.1 to the right is still a frontal hit, 1.3 to the left
        // is a clip.
        EXPECT_TRUE(wall.IsClippedFromSide(before - at.Right() * 1.3f, 0.1f)) << heading;
        EXPECT_FALSE(wall.IsClippedInJump(before + at.Up())) << heading;
        EXPECT_TRUE(wall.IsClippedInJump(before - at.Up())) << heading;
    }
}

TEST_F(ObstacleTest, AnEmptyPoolGivesNothingAndWhatHasLostItsLaneGoesHomeOnce) {
    const LightweightTransform away({0, -50, 0}, noRotation);
    const Ref<Object> source = Obstacles().Pool()->FindTemplate("solid_wall_wide");
    // The existing sub pool has to go first, so that the limit of one applies and the second
    // request comes back empty.
    Obstacles().Pool()->RemoveSubPool(source->Name());
    Obstacles().Pool()->AddSubPool({.source = source, .limited = true, .limit = 1});
    Spline& lane = Object::Make("Lane").Add<Spline>();
    const Ref<Object> wall = Obstacles().GenerateSpawnable(source, away, {}, lane);
    EXPECT_FALSE(Obstacles().GenerateSpawnable(source, away, {}, lane));

    // The obstacle's spline goes while the obstacle is still out, and within three frames it must
    // have been returned.
    lane.GetObject().Destroy();
    RunFrames(3);
    EXPECT_FALSE(wall->Active());
    // Getting the same object again proves that it went back, as the pool has no other.
    EXPECT_EQ(Obstacles().GenerateSpawnable(source, away, {}, Runner().CurrentSpline()), wall);
    // An entry left over from its first use would make this 2.
    EXPECT_EQ(std::ranges::count(Obstacles().ActiveSpawnables(), wall->Find<SpawnableObject>()), 1);
}
