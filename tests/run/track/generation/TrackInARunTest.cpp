/*
 * Plays booted games and checks the generated track from inside them. The spring test rebuilds the
 * track with one seed after another until the middle lane can be run without steering, starts play
 * and lets the runner hit a spring. From there the events set the order: the spring starts, the
 * new track is completed, the banking is reported as finished, and only then does the spring end.
 * The other test needs no play and compares two neighbouring pieces of a fresh chain.
 */
#include "common/AppModes.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/objects/Spring.h"
#include "run/track/obstacles/Hazard.h"
#include "run/track/segments/TrackSegment.h"
#include "support/AllZones.h"
#include "support/BootedGameTest.h"

using TrackInARunTest = BootedGameTest;

TEST_F(TrackInARunTest, ASpringLeadsOntoTheOtherZoneAtItsHeight) {
    // The test doesn't steer the runner, so look for a track without gaps in the middle lane.
    ASSERT_TRUE(Boot());
    UnlockAllZones();
    const TrackGenerator& track = *TrackGenerator::Instance();
    const auto isGap = [](Ref<TrackSegment> piece) {
        // The closing piece may lack its middle lane, as otherwise no seed might ever be accepted.
        return piece->IsMissingLane(Track::Lane::Middle) && !piece->EndSegment();
    };
    // Seed 0 passes the first check without a look at the chain, so at least one build with a set
    // seed takes place. After that the loop goes on only while a piece has a gap.
    for (int seed = 0; seed == 0 || std::ranges::any_of(track.Chain().Pieces(), isGap); ++seed) {
        ASSERT_TRUE(SettingBase::SetByName("track-seed", std::to_string(seed)));
        EventDispatch::GenerateEvent("ResetTrackState");
        ASSERT_TRUE(RunUntilEvent("OnTrackGenerationComplete"));
    }
    Play("tap PlayButton");
    ASSERT_TRUE(RunUntil([&] { return AppModes::InGame() && track.IsTrackGenerated(); }));
    // Nobody steers, so a hazard in the middle lane could end the run before the spring is
    // reached.
    for (const Ref<Hazard>& hazard : Scene::FindAll<Hazard>()) hazard->RequestDestruction();
    constexpr auto zoneChange = SpringTV::Type::ZoneChange;
    for (const Ref<Spring>& spring : Scene::FindAll<Spring>())
        spring->GetObject().FindBelow<SpringTV>()->PlaceOnSpring(*spring, zoneChange, zoneChange,
                                                                 int(TrackZone::Temple), {});

    ASSERT_TRUE(RunUntilEvent("OnSpringStart", 60));
    EXPECT_LE(track.Chain().Pieces().size(), 5u);
    ASSERT_TRUE(RunUntilEvent("OnTrackGenerationComplete"));
    EventDispatch::GenerateEvent("OnBankingFinished"); // don't wait until the banked rings have been shown
    ASSERT_TRUE(RunUntilEvent("OnSpringEnd", 30));
    RunSeconds(0.5);
    const TrackSegment& landedOn = *Zolt::Tracker()->CurrentSpline()->GetTrackSegment();
    EXPECT_NE(landedOn.PieceType(), TrackDatabase::PieceType::EmptyAir);
    EXPECT_EQ(track.CurrentZoneID(), TrackZone::Temple);
    // Half a unit of tolerance, as he is running on the new track by now and needn't be exactly at
    // its nominal height.
    EXPECT_NEAR(Zolt::Transform()->Position().y, track.CurrentTrackHeight(), 0.5f);
}

TEST_F(TrackInARunTest, TheLanesOfAPieceGoOnInTheNext) {
    ASSERT_TRUE(Boot());
    EventDispatch::GenerateEvent("ResetTrackState");
    ASSERT_TRUE(RunUntilEvent("OnTrackGenerationComplete"));
    const TrackChain& chain = TrackGenerator::Instance()->Chain();
    const TrackSegment &piece = *chain.Pieces()[1], &next = *piece.NextSegment();
    EXPECT_EQ(chain.GetSegmentIndex(next), 2);
    const TrackSegment::LaneCollection exits = piece.ExitLanes(), entrances = next.EntranceLanes();
    ASSERT_EQ(exits.Count(), 3);
    for (int lane = 0; lane < 3; ++lane)
        EXPECT_NEAR(Distance(exits.GetLanePosition(lane), entrances.GetLanePosition(lane)), 0, 0.01) << lane;
    // Without this, the comparison above would also pass if all the lanes lay in one spot.
    EXPECT_NEAR(Distance(exits.GetLanePosition(0), exits.GetLanePosition(2)), 4, 0.01);
}
