#include "play/PlayedGameTest.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/stats/PlayerStats.h"

namespace {

using enum PlayerStats::StatNames;
using enum PlayerStats::LongStatNames;
using enum PlayerStats::DistanceNames;

using CharacterCountersTest = PlayedGameTest;

TEST_F(CharacterCountersTest, AnHeirFeedsTheCountersThatHeInherited) {
    ASSERT_TRUE(Install(1));
    CharacterState::UnlockCharacter("Brinza", "Test");
    Carousel::SetFrontCharacterID("Brinza"); // Brinza uses the counters of Pyrra
    ASSERT_TRUE(PressPlay() && FlyUntil([] { return PlayerStats::GetStat(RingsCollected_Run) > 0; }, 60));

    EXPECT_EQ(PlayerStats::GetStat(RingsAsPyrra_Total), PlayerStats::GetStat(RingsCollected_Run));
    EXPECT_EQ(PlayerStats::GetDistance(DistanceAsPyrra_Total), PlayerStats::GetDistance(DistanceRun_Run));
    EXPECT_EQ(PlayerStats::GetLongStat(ScoreAsPyrra_Run), PlayerStats::GetLongStat(Score));
    for (const auto others : {DistanceAsZolt_Total, DistanceAsNocten_Total})
        EXPECT_EQ(PlayerStats::GetDistance(others), 0) << NameOf(others);
    EXPECT_EQ(PlayerStats::GetStat(RingsAsPomell_Total), 0);
}

}
