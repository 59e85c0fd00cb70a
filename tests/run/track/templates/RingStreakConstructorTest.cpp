#include "run/track/templates/RingStreakConstructor.h"
#include "engine/text/Strings.h"
#include "support/WorldTest.h"

using testing::ElementsAre, testing::ElementsAreArray, testing::FloatNear, testing::Pointwise;

namespace {

// Returns the rings of rows such as "LM m -": L, M and R are low rings, and l, m and r high ones. In a row with "!",
// the right lane is missing.
PooledList<RingStreakConstructor::RingPlacement> Lay(std::string_view rows, int skipped = 0) {
    RingStreakConstructor constructor;
    for (const auto& row : Split(rows, ' ')) {
        constructor.BeginRow(row.contains('!') ? std::optional(Track::Lane::Right) : std::nullopt, {});
        for (const char sign : row) {
            const std::size_t slot = std::string_view("LMRlmr").find(sign);
            if (slot < 3) constructor.RegisterLowRing(Track::Lane(slot));
            else if (slot < 6) constructor.RegisterHighRing(Track::Lane(slot - 3));
        }
    }
    return constructor.RingPlacements(2, JumpDistanceCurve(JumpCurve(3, 1), 10), skipped);
}

using RingStreakConstructorTest = WorldTest;

}

TEST_F(RingStreakConstructorTest, LinksRingsIntoThePathsThatARunnerCanTake) {
    // "ML1" is a ring on the left lane (L). The ring before it on the path is on the middle lane (M). The number has a
    // bit for each path through the ring: 3 means the paths 1 and 2.
    const struct {
        const char* rows;
        std::vector<std::string> rings;
    } cases[] = {
        {"M L L", {"MM1", "ML1", "LL1"}},
        {"M ML", {"MM1", "LL2", "MM1"}}, // the path goes straight on, and the ring on the left starts a new path
        {"M LR", {"MM3", "ML1", "MR2"}}, // the path forks
        {"LR M M", {"LL1", "RR2", "LM1", "RM2", "MM3"}}, // two paths meet
        {"L R", {"LL1", "RR2"}},                         // two lanes are too far
        {"M l", {"MM1", "LL2"}},                         // a runner can't jump and change lanes at once
        {"M! R", {"MM1", "RR2"}},                        // a path can't cross a missing lane
        {"- M M - L", {"MM1", "MM1", "LL1"}},            // an empty row ends the group
    };
    for (const auto& [rows, expected] : cases) {
        std::vector<std::string> rings;
        for (const auto& ring : Lay(rows))
            rings.push_back(fmt::format("{}{}{}", NameOf(ring.fromLane)[0], NameOf(ring.lane)[0], ring.substreaks));
        EXPECT_THAT(rings, ElementsAreArray(expected)) << rows;
    }
}

TEST_F(RingStreakConstructorTest, RingsBeforeAndAfterHighOnesFollowTheJump) {
    std::vector<float> shares;
    for (const auto& ring : Lay("M M M m m m M M M")) shares.push_back(ring.additionalHeight / 3);
    EXPECT_THAT(shares, Pointwise(FloatNear(0.001f), {0.0f, 0.36f, 0.84f, 1.0f, 1.0f, 1.0f, 0.84f, 0.36f, 0.0f}));
}

TEST_F(RingStreakConstructorTest, SkippedRowsCountFromTheStartOfEachGroup) {
    std::vector<Track::Lane> lanes;
    for (const auto& ring : Lay("L L M M - R M", 2)) lanes.push_back(ring.lane);
    EXPECT_THAT(lanes, ElementsAre(Track::Lane::Left, Track::Lane::Middle, Track::Lane::Right));
}
