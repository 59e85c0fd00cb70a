/*
 * Checks that a date is read month first and as UTC, and that unreadable text gives the smallest
 * date and calls the failure callback.
 */
#include "spare/common/time/LSONUtilities.h"
#include <gmock/gmock.h>

TEST(LSONDates, AreReadWithoutBlanksAndColons) {
    EXPECT_EQ(LSONUtilities::GetDateTimeForLSONProperty("10/5/2024_10.00.00"),
              DateTime::FromParts(2024, 10, 5, 10, 0, 0, DateKind::Utc));
    bool failed = false;
    EXPECT_EQ(LSONUtilities::GetDateTimeForLSONProperty("never", [&] { failed = true; }), DateTime::Min());
    EXPECT_TRUE(failed);
}
