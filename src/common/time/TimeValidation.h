#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"

// The clock for all daily and timed rules. Uses the time of a server, so that players gain nothing by changing the
// device's clock.
class TimeValidation : public MonoSingleton<TimeValidation>, public IConditionalLogger {
public:
    static DateTime GetCurrentTimeUtc();
    static DateTime GetCurrentTimeLocal() { return GetCurrentTimeUtc().ToLocal(); }

    // Returns true if the time came from a server. The event "TrustedTimeChanged" is raised when this changes.
    static bool TrustedTime();
    static void SetTrustedTime(bool trusted);
    static void SetTrustedTime(DateTime serverUtc);
    // Sets the clock to the time of the game server. If `serverUtc` is empty, asks the time host until it answers.
    void TakeServerTime(std::optional<DateTime> serverUtc);
    static bool TriedNTPTime(); // true after the first call of TakeServerTime, even if no time host was asked

    // Corrects a date that was saved while the clock was wrong: returns `instead` if `saved` is later than `latest`.
    // Only corrects dates while TrustedTime() is true.
    static DateTime Believable(DateTime saved, DateTime latest, DateTime instead);
    static DateTime Believable(DateTime saved, DateTime latest) { return Believable(saved, latest, latest); }

    // Converts the value of a "DATE" header to UTC. Logs an error if it cannot be read.
    static std::optional<DateTime> FormattingGMT(std::string_view text);

protected:
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    Routine FetchTime();

    Ref<Running> m_getWWWServerTimeRoutine;

    DESCRIBE(TimeValidation, MonoSingleton<TimeValidation>)
};
