#include "core/time/TimeUtils.h"
#include "core/time/Version.h"
#include "core/time/VersionChecker.h"
#include "engine/text/TimeZone.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"

struct Release : Component {
    Version version;
    DESCRIBE(Release, Component, version)
};
REGISTER_TYPE(Release);

namespace {

using testing::HasSubstr;
using TimeAndVersions = CoreTest;

TEST_F(TimeAndVersions, UnixTimesOutsideTheCalendarAreRefused) {
    EXPECT_EQ(TimeUtils::FromUnixTime(86'400'000), DateTime::FromParts(1970, 1, 2));
    EXPECT_ANY_THROW(TimeUtils::FromUnixTime(INT64_MIN));
    EXPECT_FALSE(TimeUtils::TryGetFromUnixTime(UINT64_MAX));
    EXPECT_FALSE(TimeUtils::TryGetFromUnixTime(253'402'300'800'000));
}

TEST_F(TimeAndVersions, OnlySecondsAreConvertedToUtc) {
    ASSERT_TRUE(TimeZone::Set("GMT+08:00"));
    const DateTime nine = *DateTime::FromParts(1970, 1, 1, 9);
    EXPECT_EQ(TimeUtils::ToUnixTimeMs(nine), 9 * 3'600'000);
    EXPECT_EQ(TimeUtils::ToUnixTimeSeconds(nine), 3600);
    for (const auto& [ticks, milliseconds] : {std::pair{5000, 0}, {5001, 1}, {15000, 2}, {-15000, -2}, {-5000, 0}})
        EXPECT_EQ(TimeUtils::ToUnixTimeMs(TimeUtils::epoch + TimeSpan::FromTicks(ticks)), milliseconds) << ticks;
}

TEST_F(TimeAndVersions, DateTextsAreExactAndTheSameInEveryZone) {
    ASSERT_TRUE(TimeZone::Set("America/New_York"));
    EXPECT_EQ(TimeUtils::DateTimeToString(*DateTime::FromParts(2024, 3, 5, 17, 8, 59, DateKind::Utc)),
              "05/03/2024 17:08");
    EXPECT_EQ(TimeUtils::DateTimeFromString("05/03/2024 17:08"), DateTime::FromParts(2024, 3, 5, 17, 8));
    EXPECT_FALSE(TimeUtils::DateTimeFromString("5/3/2024 17:08"));
    EXPECT_FALSE(TimeUtils::DateTimeFromString("05/03/2024"));
    EXPECT_EQ(TimeUtils::DateFromString(TimeUtils::DateToString(*DateTime::FromParts(2024, 3, 5, 17))),
              DateTime::FromParts(2024, 3, 5));
}

TEST_F(TimeAndVersions, TheResetMovesOnADayOnceItIsReached) {
    const DateTime ten = *DateTime::FromParts(2024, 2, 29, 10);
    EXPECT_EQ(TimeUtils::GetNextDatePastUtcMidnight(ten.AddMinutes(-1), 36'000'000), ten);
    EXPECT_EQ(TimeUtils::GetNextDatePastUtcMidnight(ten, 36'000'000), ten.AddDays(1));
    EXPECT_FALSE(TimeUtils::HasTimePassedThresholdSinceLastCheck(5, 5, 10));
    EXPECT_TRUE(TimeUtils::HasTimePassedThresholdSinceLastCheck(4, 5, 5));
}

TEST_F(TimeAndVersions, VersionsCompareNumberByNumber) {
    EXPECT_EQ(Version("01.2"), Version("1.2.0"));
    EXPECT_EQ(Version("01.2").Hash(), Version("1.2.0").Hash());
    EXPECT_GT(Version("1.10"), Version("1.9"));
    EXPECT_LT(Version("1"), Version("1.0.1"));
    EXPECT_EQ(Version("01.002.0").ToString(), "1.2.0");

    const ExpectedErrors errors;
    for (const char* text : {"", "1..2", " 1.2", "1.-2", "4294967296", "1.x"}) EXPECT_EQ(Version(text).ToString(), "0");
    ASSERT_EQ(errors.Texts().size(), 6u);
    EXPECT_THAT(errors.Texts().back(),
                HasSubstr("location 2 of version '1.x' split using '.' as separator, which is 'x', is not"));

    Object& object = Object::Make("Release");
    EXPECT_EQ(AddAuthored<Release>(object, "{ version: 1.2.3 }").version, Version("1.2.3"));
    EXPECT_THROW(AddAuthored<Release>(object, "{ version: 1.x }"), std::invalid_argument);
}

TEST_F(TimeAndVersions, TheCheckerNamesThePartThatIsBehindAndNeverThrows) {
    using enum VersionChecker::VersionComponent;
    const std::tuple<const char*, const char*, VersionChecker::VersionComponent> cases[] = {
        {"7.7.0", "7.6.9", None},  {"7.7", "7.7.1", Point},      {"7.7.9", " +7.10", Minor},
        {"6.9.9", "7.0.0", Major}, {"7.7.0.5", "7.7.0.x", None}, {"7.7.0", "7.8.0b", None},
        {"7.7.0", "", None},       {"abc", "7.7.0", Major},      {"", "0", Major},
    };
    for (const auto& [current, expected, behind] : cases)
        EXPECT_EQ(VersionChecker::OutdatedComponent(current, expected), behind) << current << " " << expected;
}

}
