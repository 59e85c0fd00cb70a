/*
 * Builds real tracks and checks their joins, contents, seeds, clean-up and visibility, often while
 * a simulated flight moves along them. Most tests start over in a zone, ask for further tracks
 * through a spring or a reset, and wait for the build to finish. Builds are spread over frames, so
 * a test must wait for one before it reads the pieces, unless it means to interrupt it.
 */
#include "common/messages/TrackZone.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"
#include "progress/stats/PlayerStats.h"
#include "run/track/entities/TrackInfo.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/generation/TrackMerger.h"
#include "run/track/pacing/Difficulty.h"
#include "run/track/segments/TrackSegmentScenicLayer.h"
#include "support/AllocationCounter.h"
#include "support/EventLog.h"
#include "support/FlightTest.h"

using Kind = TrackEntity::Kind;
using Lane = Track::Lane;
using PieceType = TrackDatabase::PieceType;

class TrackGeneratorTest : public FlightTest {
protected:
    // Returns all track pieces and entities as text, to compare tracks.
    static std::vector<std::string> Layout() {
        // Piece names carry their number and kind, so comparing the lines also compares the order
        // of the pieces.
        std::vector<std::string> lines;
        for (const Ref<TrackSegment>& piece : Pieces()) lines.push_back(piece->Name());
        TrackInfo::Entities entities;
        Generator().Info().EntitiesInRange(0, largestFloat, entities);
        for (const TrackInfo::Entity& entity : entities) lines.push_back(entity->ToString());
        return lines;
    }
    // Compares points just before and just after each join, 0.001 from it, in all three lanes. The
    // first piece is left out because its join is not within this track. A failed ASSERT leaves
    // only this helper, so callers that must stop have to check for it.
    static void ExpectSmoothJoins() {
        for (const Ref<TrackSegment>& piece : Pieces().subspan(1))
            for (const Lane lane : {Lane::Left, Lane::Middle, Lane::Right}) {
                const Spline& before = *piece->PreviousSegment()->GetSpline(lane);
                const LightweightTransform from = before.GetTransform(before.Length() - 0.001f);
                const LightweightTransform to = piece->GetSpline(lane)->GetTransform(0.001f);
                ASSERT_LT(Distance(from.Location(), to.Location()), 0.02f) << piece->Name();
                ASSERT_LT(Angle(from.Orientation(), to.Orientation()), 6) << piece->Name();
            }
    }
    // A spring is both an event and a request: the event raises the difficulty, and the request
    // starts the build.
    static void Spring(float air, int zone) {
        EventDispatch::GenerateEvent("OnSpringStart", SpringTV::Type::ZoneChange);
        Generator().RequestNewTrackMidGame({air, SpringTV::Type::ZoneChange, zone});
    }
};

TEST_F(TrackGeneratorTest, EveryTrackIsWholeFromItsStartToItsSprings) {
    for (const int zone : {0, 1}) {
        StartOver(zone);
        // Created after the zone's first build, so the count of finished tracks equals the loop
        // number.
        const EventLog events;
        for (int track = 1; track <= 500; ++track) {
            // Zone 0 uses the seeds 1 to 500 and zone 1 uses 501 to 1000, so no seed is used
            // twice.
            ASSERT_TRUE(SettingBase::SetByName("track-seed", std::to_string(zone * 500 + track)));
            EventDispatch::GenerateEvent("ResetTrackState");
            ASSERT_TRUE(FinishBuild());
            SCOPED_TRACE(fmt::format("zone {}, track-seed {}", zone, Generator().Seed()));
            ASSERT_EQ(events.Count("OnTrackGenerationComplete"), track);
            ASSERT_NO_FATAL_FAILURE(ExpectSmoothJoins());

            // The last piece is the air that the runner springs into, and the piece before it
            // closes the track.
            const TrackSegment &air = *Pieces().back(), &cap = *air.PreviousSegment();
            EXPECT_EQ(Pieces().front()->PieceType(), PieceType::GameStart);
            EXPECT_EQ(cap.PieceType(), PieceType::TrackEnd);
            EXPECT_TRUE(air.EndSegment());
            EXPECT_GT(air.TrackPosition(), Generator().GenerationParams().GameplayMinTrackDistanceToGenerate());
            // The springs must stand within the last 32 units before the closing piece.
            EXPECT_TRUE(
                Generator().Info().IsEntityInRange(Kind::Spring, cap.TrackPosition() - 32, cap.TrackPosition()));
            EXPECT_TRUE(Pieces().front()->GetObject().Get<TrackSegmentScenicLayer>().ScenicInstance());
        }
    }
}

TEST_F(TrackGeneratorTest, ASeedGivesTheSameTrackInEveryProcess) {
    StartOver(1, 7);
    const std::vector<std::string> first = Layout();
    StartOver(1, 7);
    EXPECT_EQ(Layout(), first);
    // Another seed must change the layout; otherwise the comparison above would prove little.
    StartOver(1, 8);
    EXPECT_NE(Layout(), first);
}

TEST_F(TrackGeneratorTest, TrackersSideBySideAgreeOnTheirPositionOverJoinsAndCorners) {
    StartOver(1);
    SplineTracker middle = TrackerIn(Lane::Middle);
    // A thousand steps of 0.5 cover 500 units of track. The expected position is worked out from
    // the step number, so drift in the tracker would show.
    for (int step = 1; step <= 1000; ++step) {
        middle.UpdatePositionByDelta(0.5f);
        ASSERT_NEAR(Track::CalculateTrackPositionOfTracker(middle), 0.5f * float(step), 0.01f);

        // The left tracker is derived afresh from the middle one at each step, so its own errors
        // cannot add up. Its tolerance is wider, 0.25 against 0.01.
        SplineTracker left;
        Generator()
            .GetSplineToSideOf(middle.Target(), middle.CurrentSplineTransform(), SideDirection::Left)
            .ApplyTo(left);
        ASSERT_EQ(Generator().GetLaneOfSpline(left.Target()), Lane::Left);
        ASSERT_NEAR(Track::CalculateTrackPositionOfTracker(left), 0.5f * float(step), 0.25f);
        // There is no lane further left, and the generator must answer with an invalid target
        // rather than the same lane.
        ASSERT_FALSE(
            Generator().GetSplineToSideOf(left.Target(), left.CurrentSplineTransform(), SideDirection::Left).IsValid());
    }
}

TEST_F(TrackGeneratorTest, AfterASpringTheNextTrackGoesOnFromTheLastInItsOwnZone) {
    StartOver(0);
    const float firstLength = Generator().Chain().TotalTrackLength();
    const std::size_t firstCount = Pieces().size();
    const EventLog events;
    Spring(45, 1);
    RunFrames(5);
    // A few frames into the build, the generator still has to report a track.
    EXPECT_TRUE(Generator().IsTrackGenerated());
    ASSERT_TRUE(FinishBuild());

    // Numbers go on from the last track: if it had 20 pieces, 0 to 19, the air is number 20. Its
    // position likewise starts at the old track's total length.
    EXPECT_EQ(Pieces()[0]->Name(), fmt::format("{}: empty_air", firstCount));
    EXPECT_EQ(Pieces()[0]->TrackPosition(), firstLength);
    EXPECT_NEAR(Pieces()[0]->Length(), 45, 0.001f);
    EXPECT_EQ(Pieces()[1]->Name(), fmt::format("{}: temple_track_start", firstCount + 1));
    ExpectSmoothJoins();
    EXPECT_EQ(events.Count("OnZoneAssetsLoaded"), 1);
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::TempleVisits_Run), 1);
    // One spring since the start raises the level from 1 to 2.
    EXPECT_EQ(Difficulty::GetCurrentDifficultyLevel(), 2);
}

TEST_F(TrackGeneratorTest, ASetPieceTrackHasUpToTwoOfThemOnTheGroundAndAfterCorners) {
    StartOver(0);
    const auto isSetPiece = [](Ref<TrackSegment> piece) { return TrackDatabase::IsSetPiece(piece->PieceType()); };
    int withTwo = 0;
    for (int track = 0; track < 30; ++track) {
        Generator().RequestNewTrackMidGame({.springType = SpringTV::Type::SetPiece});
        ASSERT_TRUE(FinishBuild());
        const auto count = std::ranges::count_if(Pieces(), isSetPiece);
        ASSERT_THAT(count, testing::AnyOf(1, 2));
        withTwo += count == 2;
        for (const Ref<TrackSegment>& piece : Pieces()) {
            if (!isSetPiece(piece)) continue;
            // The corner is two pieces back, so exactly one piece lies between it and the set
            // piece.
            EXPECT_TRUE(TrackDatabase::IsTurn(piece->PreviousSegment()->PreviousSegment()->PieceType()));
            EXPECT_NEAR(piece->GetObject().Position().y, Generator().GetObject().Position().y, 0.05f);
            // A set piece adds nothing to the distance that difficulty is measured by, so the next
            // piece has the same value.
            EXPECT_EQ(piece->NextSegment()->DifficultyRelevantTrackPosition(),
                      piece->DifficultyRelevantTrackPosition());
        }
    }
    // Two set pieces must be common, more than 8 tracks in 30, and not just possible.
    EXPECT_GT(withTwo, 8);

    // Reaches the database's list by its member name. The cast must name the exact type of that
    // member, as nothing checks it. The list stays changed, so this part comes last.
    auto& catalogue = *static_cast<std::vector<TrackDatabase::TrackPiece>*>(
        FindMember(Generator().Database(), "trackPieces").Field());
    std::erase_if(catalogue, [](const auto& piece) { return TrackDatabase::IsSetPiece(piece.pieceType.type); });
    // With no set piece to choose from, the request must still end in a finished track.
    Generator().RequestNewTrackMidGame({.springType = SpringTV::Type::SetPiece});
    ASSERT_TRUE(FinishBuild());
    EXPECT_TRUE(std::ranges::none_of(Pieces(), isSetPiece));
}

TEST_F(TrackGeneratorTest, ARequestDuringABuildWaitsForASpringsTrackAndIsDroppedForAReset) {
    StartOver(0);
    const EventLog events;
    Spring(10, 0);
    RunFrames(3);
    // This request comes during the first build. It waits, so both builds finish and the runner
    // ends in the second one's zone.
    Spring(10, 1);
    RunSeconds(10);
    EXPECT_EQ(events.Count("OnTrackGenerationComplete"), 2);
    EXPECT_EQ(Generator().CurrentZoneID(), TrackZone::Temple);

    EventDispatch::GenerateEvent("ResetTrackState");
    // Here the build under way belongs to a reset. The request is dropped, so only one more track
    // is finished and the zone is the starting one.
    Spring(10, 1);
    RunSeconds(10);
    EXPECT_EQ(events.Count("OnTrackGenerationComplete"), 3);
    EXPECT_EQ(Generator().CurrentZoneID(), TrackZone::Saltmere);
}

TEST_F(TrackGeneratorTest, AResetInAnyFrameOfABuildLeavesOneCleanTrack) {
    StartOver(0);
    EventLog events;
    // Each round lets the spring's build go one frame further before the reset, so the build is
    // interrupted at many different stages.
    for (int frames = 0; frames < 100; ++frames) {
        SCOPED_TRACE(frames);
        Spring(20, 1);
        RunFrames(frames);
        // Forgets what the interrupted build sent, as it may already have finished in the longer
        // rounds.
        events.Clear();
        EventDispatch::GenerateEvent("ResetTrackState");
        ASSERT_TRUE(FinishBuild());
        ASSERT_EQ(events.Count("OnTrackGenerationComplete"), 1);
        ASSERT_EQ(Pieces().front()->Name(), "0: saltmere_start");
        // Inactive pieces are counted too, so a piece that was only hidden would show up as left
        // over.
        ASSERT_EQ(Scene::FindAll<TrackSegment>(Include::Inactive).size(), Pieces().size());
        // Returning true keeps the walk going down into the children.
        Scene::WalkAll(Include::Inactive, [](Object& object) {
            EXPECT_FALSE(object.Name().starts_with("temple_")) << object.Path();
            return true;
        });
    }
}

TEST_F(TrackGeneratorTest, WhatLiesBehindIsDroppedAndTheFlightAllocatesNothing) {
    StartOver(0);
    // First fly until pools and lists have reached their final sizes, and every floor has been touched once.
    Flight().SetSpeed(600);
    RunSeconds(60);
    Flight().SetSpeed(30);
    EventDispatch::GenerateEvent("ResetTrackState");
    ASSERT_TRUE(FinishBuild());
    // At speed 30 this covers the first 180 units before allocations are counted.
    RunSeconds(6);
    const TrackFlight& flight = Flight();
    // Counts from here to the end of the loop, checks included, so the code inside the loop must
    // not allocate either.
    const AllocationCounter allocations;
    while (flight.TrackPosition() < 500) {
        RunFrames(1);
        const auto behind = [&](Ref<TrackSegment> piece) {
            return piece->TrackPosition() + piece->Length() < flight.TrackPosition() - 1;
        };
        const auto collides = [](Ref<TrackSegment> piece) {
            const Ref<MeshCollider> floor = piece->GetObject().Find<MeshCollider>();
            return floor && floor->Enabled();
        };
        // One piece may lie more than a unit behind the runner, because pieces are not dropped at
        // the very moment they are passed.
        ASSERT_LE(std::ranges::count_if(Pieces(), behind), 1);
        ASSERT_THAT(std::ranges::count_if(Pieces(), collides), testing::Le(2));
    }
    EXPECT_EQ(allocations.Count(), 0);
    // The runner is past 500 by now, so hazards in the first 300 units must be gone from the
    // track's records as well.
    EXPECT_FALSE(Generator().Info().IsEntityInRange(TrackEntity::AllHazards, 0, 300));
}

TEST_F(TrackGeneratorTest, APieceKnowsTheGapsAheadOfIt) {
    StartOver(0);
    const auto opensLeft = [](Ref<TrackSegment> piece) { return piece->PieceType() == PieceType::LaneGapLeftStart; };
    // Whether a track has a gap on the left depends on the draw, so new ones are built until one
    // has. The limit of 100 ends the test if none ever comes.
    for (int tracks = 0; std::ranges::none_of(Pieces(), opensLeft); ++tracks) {
        ASSERT_LT(tracks, 100);
        Spring(0, 0);
        ASSERT_TRUE(FinishBuild());
    }
    const TrackSegment &gap = **std::ranges::find_if(Pieces(), opensLeft), &before = *gap.PreviousSegment();
    // Inside the gap the distance is 0, and 5 units before it the piece ahead of the gap must
    // answer 5. The distance is thus found across the join.
    EXPECT_EQ(gap.GetDistanceToNextGap(Lane::Left, gap.TrackPosition() + 5), 0);
    EXPECT_NEAR(before.GetDistanceToNextGap(Lane::Left, gap.TrackPosition() - 5), 5, 0.001f);
    EXPECT_FALSE(gap.IsMissingLane(Lane::Middle));

    TrackInfo::Entities starts;
    // Searching from this piece's start to the next one's finds a single start of a gap in the
    // left lane.
    Generator().Info().EntitiesInRange(gap.TrackPosition(), gap.NextSegment()->TrackPosition(), Kind::GapStart,
                                       Lane::Left, starts);
    EXPECT_EQ(starts.size(), 1u);
}

TEST_F(TrackGeneratorTest, AWeakDeviceShowsEachStraightOnlyAsItComesNear) {
    // The memory setting has to be in place before the track is built.
    ASSERT_TRUE(SettingBase::SetByName("memory", "600"));
    StartOver(0);
    const auto shows = [](Ref<TrackSegment> piece) { return piece->GetObject().Get<MeshRenderer>().Enabled(); };
    const Ref<TrackSegment> cap = Pieces().back()->PreviousSegment();
    EXPECT_TRUE(shows(Pieces().front()));
    EXPECT_FALSE(shows(cap));

    Flight().SetSpeed(60);
    while (Flight().TrackPosition() < cap->TrackPosition()) {
        // Pieces are in track order, so the first whose end lies ahead of the runner is the one
        // underneath. One is always found, as the loop stops before the closing piece.
        const auto under = std::ranges::find_if(Pieces(), [](Ref<TrackSegment> piece) {
            return piece->TrackPosition() + piece->Length() > Flight().TrackPosition();
        });
        ASSERT_TRUE(shows(*under)) << (*under)->Name();
        RunFrames(1);
    }
}

TEST_F(TrackGeneratorTest, WhoLeapsOverACornerFindsTheTrackShowing) {
    ASSERT_TRUE(SettingBase::SetByName("memory", "600"));
    StartOver(0);
    RunFrames(2);
    const Ref<TrackSegment> cap = Pieces().back()->PreviousSegment();
    // Moves the followed spline straight to the closing piece, so the pieces between are never
    // passed. That piece must show even so, not only when it is reached step by step.
    Generator().Follow([] { return Pieces().back()->PreviousSegment()->MiddleSpline(); });
    RunFrames(3);
    EXPECT_TRUE(cap->GetObject().Get<MeshRenderer>().Enabled());
}

TEST_F(TrackGeneratorTest, WhatMovesOnAPieceIsNotMerged) {
    StartOver(0);
    Object& piece = Pieces().front()->GetObject();
    // Searches again on each call, so a changed tag takes effect. The check without a tag shows
    // that the piece is otherwise offered.
    const auto isOffered = [&] {
        return std::ranges::count(TrackMerger::FindMergeable(*piece.Parent()), piece.Find<MeshRenderer>()) > 0;
    };
    EXPECT_TRUE(isOffered());
    for (const char* tag : {"MovableShadow", "Dynamic"}) {
        piece.SetTag(tag);
        EXPECT_FALSE(isOffered()) << tag;
    }
}

TEST_F(TrackGeneratorTest, TrackAfterTrackLeavesNoObjectsBehind) {
    StartOver(1);
    Flight().SetSpeed(3000);
    const EventLog events;
    const auto objectsAfter = [&](int tracks) {
        EXPECT_TRUE(RunUntil([&] { return events.Count("OnTrackGenerationComplete") == tracks; }, 600));
        int count = 0;
        // The count is returned as the answer to go on. It is at least 1, so the walk enters every
        // object's children.
        Scene::WalkAll(Include::Inactive, [&](Object&) { return ++count; });
        return count;
    };
    // Count only after 60 tracks, because the object pools still grow until then. Allow some growth after that, because
    // a later track can be fuller.
    const int early = objectsAfter(60);
    // Ninety more tracks may add less than 30 percent, so even a few objects left by each track
    // would break this limit.
    EXPECT_LT(objectsAfter(150), early * 1.3);
}

TEST_F(TrackGeneratorTest, AnUnknownZoneIsReportedAndTheRunnerStillGetsATrack) {
    StartOver(0);
    // Must exist before the request, so that the reported error is expected and does not fail the
    // test.
    const ExpectedErrors expected;
    Spring(10, -1);
    ASSERT_TRUE(FinishBuild());
    // Piece 0 is the air of the spring, so the track proper starts at 1.
    EXPECT_EQ(Pieces()[1]->PieceType(), PieceType::TrackStart);
    EXPECT_THAT(expected.Texts(), testing::Contains(testing::HasSubstr("invalid zone")));
}
