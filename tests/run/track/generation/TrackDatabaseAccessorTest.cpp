/*
 * Checks which zones springs and new runs may lead to, with two zones unlocked and then one locked
 * again.
 */
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "common/events/EventDispatch.h"
#include "run/track/generation/TrackGenerator.h"
#include "support/AllZones.h"
#include "support/BootedGameTest.h"

using TrackDatabaseAccessorTest = BootedGameTest;

TEST_F(TrackDatabaseAccessorTest, SpringsAndStartsKeepToTheZonesThatCanBePlayed) {
    ASSERT_TRUE(Boot());
    UnlockTwoZones();
    TrackDatabaseAccessor& zones = *TrackDatabaseAccessor::Instance();
    EXPECT_EQ(zones.PickNewDestination(0), 1);
    EXPECT_EQ(zones.PickNewDestination(1), 0);
    // With zone 1 ruled out, staying in zone 0 is all that is left.
    EXPECT_EQ(zones.PickNewDestination(0, {}, std::array{1}), 0);

    zones.SetStartZone(1);
    EventDispatch::GenerateEvent("ResetTrackState");
    EXPECT_EQ(TrackGenerator::Instance()->CurrentZoneID(), TrackZone::Temple);
    EXPECT_FALSE(zones.ShouldResetTrack());

    zones.Database().GetZoneInfo(TrackZone::Temple)->Lock();
    // The locked zone is reported as an error and zone 0 is taken instead. The track still shows
    // Temple, so it needs a reset.
    const ExpectedErrors expected;
    zones.SetStartZone(1);
    EXPECT_EQ(zones.OriginalTrackIndex(), 0);
    EXPECT_TRUE(zones.ShouldResetTrack());
}
