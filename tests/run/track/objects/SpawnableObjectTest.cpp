/*
 * Hangs two stars above a running player, one just within the magnet's reach and one just beyond
 * it, and turns the magnet on. Each star reports to its own counter when it is taken back, which
 * tells whether it was collected and how often.
 */
#include "run/track/objects/SpawnableObject.h"
#include "common/AppModes.h"
#include "engine/physics/SphereCollider.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/monitors/MagnetMonitor.h"
#include "support/BootedGameTest.h"

namespace {

class SpawnableObjectTest : public BootedGameTest {
protected:
    struct Home : Tracked {
        // Counts instead of setting a flag, so that a second return of the same star would show.
        void TakeBack(SpawnableObject&) { ++returns; }
        int returns = 0;
    };

    // Places a star above the runner's chest, on a layer that he doesn't touch. Places it twice, as a pool does with a
    // reused object.
    static SpawnableObject& PlaceAbove(float height, Home& home) {
        Object& object = Object::Make("Star");
        object.SetPosition(Zolt::Transform()->Position() + Direction::up * (0.93f + height));
        object.Add<SphereCollider>().SetTrigger(true);
        SpawnableObject& star = object.Add<SpawnableObject>();
        star.SetMagnetismEnabled(true);
        for (int i = 0; i < 2; ++i) star.Place(Bind<&Home::TakeBack>(&home), {}, {});
        return star;
    }
};

}

TEST_F(SpawnableObjectTest, TheMagnetPullsInWhatIsWithinItsReachAndCollectsItOnce) {
    ASSERT_TRUE(Boot());
    AppModes::RequestMode(AppMode::Game);
    // The runner must exist and be moving, since the stars are placed relative to him.
    ASSERT_TRUE(RunUntil([] { return Zolt::Tracker() && Zolt::Tracker()->TrackPosition() > 1; }));
    Home near, far;
    // The heights of 19.5 and 20.1 enclose the reach, so a small change to it makes the test fail.
    const SpawnableObject& star = PlaceAbove(19.5f, near);
    PlaceAbove(20.1f, far);
    MagnetMonitor::Instance()->Activate();

    RunSeconds(0.55);
    EXPECT_EQ(near.returns, 0);
    // Halfway through, the star must have come closer without having been collected.
    EXPECT_LT(Distance(star.GetObject().Position(), Zolt::Transform()->Position()), 5);
    RunSeconds(0.5);
    EXPECT_EQ(near.returns, 1);
    EXPECT_EQ(far.returns, 0);
}
