/*
 * Checks how the game finds the right time when the device's clock may be wrong, and how durations
 * are put into words. TrustedClock sets the device's clock three days behind and answers requests
 * to the time host locally, so a test decides through m_answer and Login what the game learns. The
 * time counts as trusted once a login or the time host has supplied it, and each change of that
 * state is seen as a TrustedTimeChanged event.
 */
#include "common/bundles/Hosts.h"
#include "common/time/IndependantTimeDelta.h"
#include "common/time/TimeDisplay.h"
#include "common/time/TimeValidation.h"
#include "engine/io/LocalAnswers.h"
#include "engine/text/TimeZone.h"
#include "support/CoreTest.h"
#include "support/EventLog.h"
#include "support/ExpectedErrors.h"
#include "support/PackagedTexts.h"

namespace {

const DateTime ten = DateTime::FromParts(2024, 10, 5, 10, 0, 0, DateKind::Utc).value();

class TrustedClock : public CoreTest {
protected:
    TrustedClock() {
        TimeZone::Set("Asia/Shanghai");
        SetDeviceClock(ten.AddDays(-3));
        // Must be in place before the systems are made, so that their requests get the local
        // answer.
        AnswerLocally(Hosts::timeHost(), [this](const LocalRequest&) {
            m_asked.push_back(int(std::round(Clock::Time())));
            return m_answer;
        });
        Make<IndependantTimeDelta>();
        Make<TimeValidation>();
        RunFrames(1);
    }

    static void SetDeviceClock(DateTime time) { Clock::SetDeviceMilliseconds(time.UnixMilliseconds()); }
    // An empty value is a login that brings no time, after which the time host is asked.
    static void Login(std::optional<DateTime> serverTime) { TimeValidation::Instance()->TakeServerTime(serverTime); }
    static double SecondsPast(DateTime time) { return (TimeValidation::GetCurrentTimeUtc() - time).TotalSeconds(); }

    HttpResponse m_answer{.code = 200, .headers = {{"date", "Sat, 05 Oct 2024 10:00:00 GMT"}}};
    std::vector<int> m_asked; // the game time of each request to the time host, in seconds
    EventLog m_events;
};

TEST_F(TrustedClock, FollowsTheTimeHostAndNotTheDeviceUntilAResume) {
    Login({});
    ASSERT_TRUE(RunUntil(&TimeValidation::TrustedTime));
    EXPECT_NEAR(SecondsPast(ten), 0, 0.02);
    // Shanghai is eight hours ahead of UTC, so 10:00 becomes 18.
    EXPECT_EQ(TimeValidation::GetCurrentTimeLocal().Hour(), 18);

    const DateTime before = TimeValidation::GetCurrentTimeUtc();
    Clock::SetScale(0);
    SetDeviceClock(ten.AddDays(30));
    RunFrames(1, 2);
    RunFrames(1, 0.05f);
    // The frame of two seconds counts as 0.1 and the next one as 0.05. Neither the stopped game
    // time nor the changed device clock has an influence.
    EXPECT_NEAR(SecondsPast(before), 0.15, 1e-4);
    EXPECT_EQ(m_events.Count("TrustedTimeChanged"), 1);

    World::SetPaused(true);
    World::SetPaused(false);
    EXPECT_FALSE(TimeValidation::TrustedTime());
    EXPECT_NEAR(SecondsPast(ten.AddDays(30)), 0, 3);
    ASSERT_TRUE(RunUntil(&TimeValidation::TrustedTime));
    EXPECT_NEAR(SecondsPast(ten), 0, 0.02);
    // The time was trusted, lost its trust on the resume and was trusted again.
    EXPECT_EQ(m_events.Count("TrustedTimeChanged"), 3);
}

TEST_F(TrustedClock, IsRightAfterAPauseWhetherOrNotThePlayerHasSetTheDevicesClockRight) {
    for (const double daysWrong : {-3, 3}) {
        for (const bool isSetRight : {false, true}) {
            SetDeviceClock(ten.AddDays(daysWrong));
            Login(ten);
            World::SetPaused(true);
            // An hour passes during the pause. If the clock is still wrong, the difference known
            // from the login corrects it; if it has been set right, applying that difference would
            // put the time three days off.
            SetDeviceClock(ten.AddSeconds(3600).AddDays(isSetRight ? 0 : daysWrong));
            World::SetPaused(false);
            EXPECT_NEAR(SecondsPast(ten), 3600, 1) << daysWrong << isSetRight;
        }
    }
}

TEST_F(TrustedClock, AsksEveryTenSecondsUntilALoginTellsTheTime) {
    m_answer = {.code = 503};
    Login({});
    Login({});
    RunSeconds(25);
    SetDeviceClock(ten);
    Login(ten.AddSeconds(3));
    EXPECT_NEAR(SecondsPast(ten), 0, 0.001); // the device's clock is near enough to the server's time, so it is used
    Login(ten.AddSeconds(6));
    // Six seconds are too much to ignore, so now the server's time is used instead of the
    // device's.
    EXPECT_EQ(SecondsPast(ten), 6);
    RunSeconds(25);
    // Two logins at the start lead to one request, and none follows once a login has told the
    // time.
    EXPECT_THAT(m_asked, testing::ElementsAre(0, 10, 20));
    EXPECT_EQ(m_events.Count("TrustedTimeChanged"), 1);
}

TEST_F(TrustedClock, TrustsOnlyADateThatItCanRead) {
    // The last two both mean 10:00 UTC: one names its offset, and the other is read as local time
    // in Shanghai.
    const std::pair<const char*, bool> readable[] = {{"", false},
                                                     {"soon", false},
                                                     {"Sat, 35 Oct 2024 10:00:00 GMT", false},
                                                     {"Sat, 05 Oct 2024 18:00:00 GMT+0800", true},
                                                     {"10/5/2024 6:00:00 PM", true}};
    for (const auto& [header, isRead] : readable) {
        SCOPED_TRACE(header);
        const ExpectedErrors errors;
        // Undoes the trust that an earlier round may have gained.
        TimeValidation::SetTrustedTime(false);
        m_answer.headers["DATE"] = header;
        Login({});
        RunFrames(5);
        EXPECT_EQ(TimeValidation::TrustedTime(), isRead);
        EXPECT_EQ(std::abs(SecondsPast(ten)) < 1, isRead);
        EXPECT_EQ(errors.Texts().empty(), isRead);
    }
}

using TimeTexts = CoreTest;

TEST_F(TimeTexts, AreRoundedUpToTheirSmallestUnit) {
    LoadPackagedTexts();
    using enum TimeDisplay::DisplayType;
    const struct {
        TimeDisplay::DisplayType type;
        // Fractions of a second are dropped before rounding up, so 60.9 seconds are 1 minute but
        // 90 seconds are 2. Rounding carries over into larger units: 23:59:01 becomes 1 day. A
        // negative duration counts as zero.
        TimeSpan duration;
        const char* shown;
    } cases[] = {
        {TimeLeft, TimeSpan::FromSeconds(90), "2 minutes left|minutes|"},
        {TimeOnly, TimeSpan::FromSeconds(60.9), "1 minute|minute|"},
        {TimeOnly, TimeSpan::FromSeconds(-5), "0 minutes|minutes|"},
        {StartsIn, TimeSpan::FromParts(0, 1, 0, 30), "Starts in 1 hour 1 minute|hour|minute"},
        {TimeOnly, TimeSpan::FromParts(0, 23, 59, 1), "1 day|day|"},
        {TimeOnly, TimeSpan::FromParts(2, 1, 0, 1), "2 days 2 hours|days|hours"},
        {Minimal, TimeSpan::FromParts(1, 1, 10, 0), "2|days|"},
    };
    for (const auto& [type, duration, shown] : cases) {
        const TimeDisplay display = TimeDisplay::GetFormattedTime(type, duration);
        EXPECT_EQ(fmt::format("{}|{}|{}", display.formattedTime, display.unit, display.unitSecondary), shown);
    }
}

}
