#include "spare/run/lanes/SplineBouncer.h"
#include "run/lanes/Lanes.h"
#include "run/lanes/Track.h"
#include "support/WorldTest.h"

using SplineBouncerTest = WorldTest;

TEST_F(SplineBouncerTest, ABouncerHopsEverLowerAlongTheTrack) {
    Track& track = Make<Track>();
    RunFrames(30);
    SplineBouncer bouncer(track, MakeStraight({}, 5, track.GetObject()), 0, 10, 300, 9.8f, 0.5f);
    MakeStraight({0, 0, 5}, 100, track.GetObject());
    std::map<int, float> tops;
    for (int frame = 0; frame < 100; ++frame) {
        bouncer.Update();
        tops[bouncer.BounceCount()] = std::max(tops[bouncer.BounceCount()], bouncer.CurrentTransform().Location().y);
    }
    EXPECT_NEAR(tops[0], 1.25f, 0.1f);
    EXPECT_NEAR(tops[1], tops[0] / 4, 0.1f);
    EXPECT_NEAR(bouncer.CurrentTransform().Location().z, 10 * 100 * frameTime, 0.01f);
}
