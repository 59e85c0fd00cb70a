/*
 * Asks a sequence for one piece after another and checks that each answer fits those before it.
 * The sequence carries the state, such as an open gap, the present height or the last turn, so the
 * order of the requests is part of each test. Fixed requests are compared with a table, long mixed
 * runs with rules that must hold at every step.
 */
#include "run/track/generation/TrackPieceSequence.h"
#include "run/track/generation/ExcludedTemplates.h"
#include "support/FlightTest.h"

using Elevation = TrackDatabase::ElevationType;
using PieceType = TrackDatabase::PieceType;
using Request = TrackPieceSequence::GenericPieceType;

class TrackPieceSequenceTest : public FlightTest {
protected:
    TrackPieceSequence MakeSequence(std::uint32_t excluded = 0) {
        return {m_random, Generator().Database(), Generator().GenerationParams(), excluded};
    }

    // The fixed seed makes each run of a test repeat the same choices.
    RandomGenerator m_random{5};
};

TEST_F(TrackPieceSequenceTest, GapsAndCapsDependOnTheRequestBefore) {
    StartOver(0);
    // The rows build on each other and can't be reordered. The first GapLeft opens a gap and the
    // second continues it, while a change to GapRight opens the other side at once. A TrackCap
    // closes a track that is open and starts one after EmptyAir.
    const std::pair<Request, PieceType> steps[] = {
        {Request::TrackCap, PieceType::TrackStart},         {Request::GapLeft, PieceType::LaneGapLeftStart},
        {Request::GapLeft, PieceType::LaneGapLeft},         {Request::GapRight, PieceType::LaneGapRightStart},
        {Request::GapRightEnd, PieceType::LaneGapRightEnd}, {Request::TrackCap, PieceType::TrackEnd},
        {Request::EmptyAir, PieceType::EmptyAir},           {Request::TrackCap, PieceType::TrackStart},
        {Request::SetPiece, PieceType::SetPieceCorkscrew},  {Request::SetPiece, PieceType::SetPieceBend},
        {Request::SetPiece, PieceType::SetPieceLoop},
    };
    TrackPieceSequence sequence = MakeSequence();
    for (const auto& [request, type] : steps)
        EXPECT_EQ(sequence.GetNext(request)->pieceType.type, type) << NameOf(request);
}

TEST_F(TrackPieceSequenceTest, RampsUpAndDownTakeTurnsAndNoRequestGoesUnanswered) {
    StartOver(1);
    TrackPieceSequence sequence = MakeSequence();
    int height = 0, ramps = 0;
    for (int i = 0; i < 2000; ++i) {
        // Request corners and track ends at every height, although this zone only has low ones.
        const auto* piece =
            i % 5 == 4 ? sequence.NextCorner() : sequence.GetNext(i % 7 ? Request::Straight : Request::TrackCap);
        ASSERT_TRUE(piece);
        const Elevation elevation = piece->pieceType.elevation;
        // Adds 1 for a ramp up, takes 1 off for a ramp down and leaves the rest alone. A second
        // ramp up without one down between them would give 2 and fail below.
        height += (elevation == Elevation::RampUp) - (elevation == Elevation::RampDown);
        ramps += elevation == Elevation::RampUp;
        ASSERT_THAT(height, testing::AnyOf(0, 1));
        ASSERT_FALSE(elevation == Elevation::High && height == 0);
    }
    EXPECT_GT(ramps, 50);

    TrackPieceSequence flat = MakeSequence(ExcludedTemplates::elevation);
    for (int i = 0; i < 100; ++i) ASSERT_EQ(flat.GetNext(Request::Straight)->pieceType.elevation, Elevation::Low);
}

TEST_F(TrackPieceSequenceTest, CornersTurnBackAndOnePairInThreeIsFollowedByOneMore) {
    StartOver(0);
    TrackPieceSequence sequence = MakeSequence();
    const PieceType first = sequence.NextCorner()->pieceType.type;
    std::string turns = "a";
    for (int i = 0; i < 700; ++i) turns += sequence.NextCorner()->pieceType.type == first ? 'a' : 'b';
    // Three pairs and the extra corner make "abababb", seven corners with four b's. So 700 corners
    // hold about 100 such groups and 400 b's, and the tolerance allows for chance.
    EXPECT_FALSE(turns.contains("aa") || turns.contains("bbb"));
    EXPECT_NEAR(double(std::ranges::count(turns, 'b')), 400, 15);
}
