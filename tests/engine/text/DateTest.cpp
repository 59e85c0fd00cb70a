/*
 * Checks dates, spans, time zones and the text forms of dates. Most results are compared as
 * round-trip text, which shows seven decimals and whether a date is UTC (Z), local (an offset) or
 * neither. The fixture fixes both the zone and the device clock, so tests that ask for the present
 * get a known answer.
 */
#include "engine/text/Date.h"
#include "engine/base/Setting.h"
#include "engine/text/TimeZone.h"
#include "support/WorldTest.h"

using namespace engine;

namespace {

class DateTest : public WorldTest {
protected:
    // At this moment it is 4 July in UTC but still 22:00 on 3 July in New York, so a mix-up of the
    // two shows in the date.
    DateTest() {
        EXPECT_TRUE(TimeZone::Set("America/New_York"));
        Clock::SetDeviceMilliseconds(At("2024-07-04T02:00:00.0000000Z").UnixMilliseconds());
    }

    static DateTime At(std::string_view text) { return ParseDate(text, DateForms::roundTrip).value(); }
    // A missing date becomes empty text, so a refused parse can be compared like a result.
    static std::string Shown(std::optional<DateTime> date) { return date ? ToText(*date, DateForms::roundTrip) : ""; }
};

TEST_F(DateTest, CountsFromYearOneAndFrom1970) {
    EXPECT_EQ(Shown(DateTime::Min()), "0001-01-01T00:00:00.0000000");
    EXPECT_EQ(Shown(DateTime::Max()), "9999-12-31T23:59:59.9999999");
    EXPECT_EQ(Shown(DateTime::FromUnixSeconds(1709210096)), "2024-02-29T12:34:56.0000000Z");
    EXPECT_EQ(Shown(DateTime::FromUnixMilliseconds(-1)), "1969-12-31T23:59:59.9990000Z");
    EXPECT_EQ(At("2024-12-31T23:00:00.0000000").DayOfYear(), 366);
    // The last two values lie one second after the year 9999 and one second before the year 1.
    for (const std::int64_t seconds : {INT64_MIN, INT64_MAX, 253402300800, -62135596801})
        EXPECT_FALSE(DateTime::FromUnixSeconds(seconds)) << seconds;
}

TEST_F(DateTest, StopsAtTheEndsOfItsRange) {
    EXPECT_EQ(DateTime().AddDays(-1), DateTime::Min());
    EXPECT_EQ(DateTime::UtcNow().AddDays(1e300), DateTime::Max());
    EXPECT_EQ(DateTime::Max() + TimeSpan::Max(), DateTime::Max());
    EXPECT_EQ(DateTime::UtcNow() - TimeSpan::FromDays(-1e300), DateTime::Max());
    // New York is behind UTC, so the local time would fall before the year 1 and is held at the
    // minimum.
    EXPECT_EQ(DateTime().ToLocal(), DateTime::Min());
}

TEST_F(DateTest, SpansHavePartsAndTotals) {
    // Only one of the two dates is marked UTC, yet they are subtracted as they stand. The leap day
    // makes it two days: 2880 + 90 + 0.25 = 2970.25 minutes.
    const TimeSpan span = At("2024-03-01T01:30:15.0000000") - At("2024-02-28T00:00:00.0000000Z");
    EXPECT_EQ(span, TimeSpan::FromParts(2, 1, 30, 15));
    EXPECT_EQ((-span).Minutes(), -30);
    EXPECT_EQ(span.TotalMinutes(), 2970.25);
    EXPECT_EQ(TimeSpan::FromSeconds(-1.5).Ticks(), -15'000'000);
}

TEST_F(DateTest, FollowsTheZonesDaylightSaving) {
    EXPECT_EQ(Shown(DateTime::LocalNow()), "2024-07-03T22:00:00.0000000-04:00");
    EXPECT_EQ(Shown(At("2024-01-04T02:00:00.0000000Z").ToLocal()), "2024-01-03T21:00:00.0000000-05:00");
    // The clock jumps from 02:00 to 03:00 that night. The skipped time is read with the winter
    // offset, so 02:30 + 5 h is 07:30.
    EXPECT_EQ(Shown(At("2024-03-10T02:30:00.0000000").ToUtc()), "2024-03-10T07:30:00.0000000Z") << "never occurs";
    // This could be 05:30 or 06:30 in UTC; the second, in winter time, is chosen.
    EXPECT_EQ(Shown(At("2024-11-03T01:30:00.0000000").ToUtc()), "2024-11-03T06:30:00.0000000Z") << "occurs twice";
    EXPECT_EQ(TimeZone::BaseOffset(), TimeSpan::FromHours(-5));
    EXPECT_FALSE(TimeZone::Set("Nowhere/Land"));
}

TEST_F(DateTest, IsReadExactly) {
    using namespace DateForms;
    // Empty text in the last column means the form must refuse the input. The general form puts
    // the month first, and the HTTP forms refuse a weekday that doesn't fit the date. Offsets are
    // subtracted: 19:30 at -0330 is 23:00 UTC. A round-trip offset gives local time: 12:00+02:00
    // is 10:00 UTC, hence 06:00-04:00.
    const struct {
        DateForm form;
        const char *text, *date;
    } cases[] = {
        {dayFirstWithTime, "01/02/2024 13:05", "2024-02-01T13:05:00.0000000"},
        {dayFirstWithTime, "31/02/2024 00:00", ""},
        {dayFirstWithTime, "01/02/2024 24:00", ""},
        {dayFirst, "01/02/2024 ", ""},
        {dayFirst, "1/2/2024", ""},
        {dayFirst, "01/02/0000", ""},
        {dayFirst, "", ""},
        {general, "2/1/2024 12:05:09 AM", "2024-02-01T00:05:09.0000000Z"},
        {general, "12/01/2024 12:05:09 PM", "2024-12-01T12:05:09.0000000Z"},
        {general, "2/1/2024 13:05:09 PM", ""},
        {general, "2/1/2024 1:05:09", ""},
        {timeToday, "9:30", "2024-07-04T09:30:00.0000000Z"},
        {http, "Thu, 29 Feb 2024 23:00:00 GMT", "2024-02-29T23:00:00.0000000Z"},
        {http, "Fri, 29 Feb 2024 23:00:00 GMT", ""},
        {httpWithOffset, "Fri, 01 Mar 2024 07:00:00 +08:00", "2024-02-29T23:00:00.0000000Z"},
        {httpWithOffset, "Thu, 29 Feb 2024 19:30:00 -0330", "2024-02-29T23:00:00.0000000Z"},
        {roundTrip, "2024-07-01T12:00:00.1234567+02:00", "2024-07-01T06:00:00.1234567-04:00"},
        {roundTrip, "2024-07-01T12:00:00.123Z", ""},
    };
    for (const auto& [form, text, date] : cases) EXPECT_EQ(Shown(ParseDate(text, form)), date) << text;
}

TEST_F(DateTest, IsWrittenInEveryForm) {
    const DateTime date = At("2024-02-04T00:05:09.0879999Z");
    EXPECT_EQ(ToText(date), "2/4/2024 12:05:09 AM");
    // The time is 13:05 on a twelve-hour clock, and .0879999 is cut to .087, not rounded to .088.
    EXPECT_EQ(ToText(date.AddHours(13), DateForms::logPreciseTime), "01:05:09.087");
    EXPECT_EQ(ToText(date, DateForms::http), "Sun, 04 Feb 2024 00:05:09 GMT");
    EXPECT_EQ(ToText(DateTime()), "1/1/0001 12:00:00 AM");
}

TEST_F(DateTest, TheShortFormIsASettingAndBearsBlanks) {
    ASSERT_TRUE(SettingBase::SetByName("short-date", "d.M.yyyy"));
    EXPECT_EQ(Shown(ParseShortDate(" 4. 2. 2010 ")), "2010-02-04T00:00:00.0000000Z");
    // Blanks may stand around a part but not split a number.
    EXPECT_FALSE(ParseShortDate("1 4.2.2010"));
    EXPECT_EQ(ToShortDateText(DateTime::UtcNow()), "4.7.2024");
}

}
