/*
 * Follows rings through a sequence of fixed capacity: adding, collecting, passing them by, and
 * reusing the sequence after its track piece has gone. The fixture's helpers add rings on one
 * shared piece and collect them through their ids, while an event log records the misses.
 */
#include "run/rings/RingSequence.h"
#include "run/rings/RingGenerator.h"
#include "run/rings/TrackRing.h"
#include "support/CoreTest.h"
#include "support/EventLog.h"

using testing::ElementsAre;

namespace {

class RingSequenceTest : public CoreTest {
protected:
    // One distance sets both the ring's position and its place along the track, so the two agree.
    RingID Add(RingSequence& sequence, float distance, std::uint32_t substreaks = RingSequence::NoStreak) {
        return sequence.AddRing({0, 1, distance}, noRotation, {0, 0, distance}, Direction::up, m_piece, substreaks,
                                distance);
    }
    static void Take(const RingID& id) { id.sequence->RegisterCollection(id.GetRing()); }

    Ref<Object> m_piece = Object::Make("Piece");
    RingSequence m_sequence{3, false};
    EventLog m_events;
};

TEST_F(RingSequenceTest, DropsWhatDoesNotFit) {
    for (const float distance : {2, 4, 6}) EXPECT_TRUE(Add(m_sequence, distance).IsValid());
    EXPECT_FALSE(Add(m_sequence, 8).IsValid());
    EXPECT_EQ(m_sequence.Length(), 3);
}

TEST_F(RingSequenceTest, EitherBranchOfAForkCompletesTheStreakAndNoMissFollows) {
    // The streak value is a set of bits. The shared ring carries both branches' bits, so it counts
    // for whichever branch is completed.
    const RingID shared = Add(m_sequence, 2, 0x80000001), right = Add(m_sequence, 4, 0x80000000);
    Add(m_sequence, 4, 1);
    Take(shared);
    EXPECT_FALSE(m_sequence.StreakCompleted());
    Take(right);
    EXPECT_TRUE(m_sequence.StreakCompleted());

    m_sequence.ClearCollection();
    m_sequence.Update(10);
    EXPECT_FALSE(m_sequence.StreakCompleted());
    EXPECT_FALSE(m_events.Has("OnRingStreakMissed"));
}

TEST_F(RingSequenceTest, TellsOfAMissOnce) {
    Take(Add(m_sequence, 2));
    Add(m_sequence, 4);
    // A ring exactly at the runner's distance is not yet missed; only passing it counts.
    m_sequence.Update(4);
    EXPECT_FALSE(m_sequence.StreakMissed());
    m_sequence.Update(5);
    m_sequence.Update(6);
    EXPECT_THAT(m_events.Lines(), ElementsAre("OnRingStreakMissed 2 2 4"));
}

// The centre is at 10 and the radius is 10. The squared distance is held against 40000 + 100:
// 200.2 squared is 40080, which is near, and 200.3 squared is 40120, which is not.
TEST_F(RingSequenceTest, IsNearByTheDistanceFromItsCentreAndItsRadius) {
    for (const float distance : {0, 20}) Add(m_sequence, distance);
    m_sequence.OnFinishedAddingRings();
    EXPECT_TRUE(m_sequence.IsNear({0, 1, 210.2f}, 40000));
    EXPECT_FALSE(m_sequence.IsNear({0, 1, 210.3f}, 40000));
}

TEST_F(RingSequenceTest, IsFreeAgainOnceItsPieceHasGoneAndOldEntitiesStayInvalid) {
    RingGenerator& generator = Make<RingGenerator>();
    const Ref<RingSequence> first = generator.GetFreeSequence();
    const TrackRing old(Add(*first, 2), Track::Lane::Left);
    for (int i = 1; i < 5; ++i) Add(*generator.GetFreeSequence(), 2);
    EXPECT_FALSE(generator.GetFreeSequence()) << "the reserved ones never serve the track";
    EXPECT_TRUE(old.IsValid());

    // The new piece is put in place first, so the ring added below belongs to a living piece.
    std::exchange(m_piece, Object::Make("Next"))->DestroyNow();
    first->Update(0);
    ASSERT_EQ(generator.GetFreeSequence(), first);
    EXPECT_TRUE(TrackRing(Add(*first, 500), Track::Lane::Left).IsValid());
    EXPECT_FALSE(old.IsValid());
}

}
