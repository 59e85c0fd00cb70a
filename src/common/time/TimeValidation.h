#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"

// The clock of all daily and timed rules. It starts from the device's time, takes a server's as soon as one is known
// and then counts the real time of each frame, so that setting the device's clock gains nothing. After a pause, and
// after a sleep of the device, it starts anew. One for the whole game.
class TimeValidation : public MonoSingleton<TimeValidation>, public IConditionalLogger {
public:
    static DateTime GetCurrentTimeUtc();
    static DateTime GetCurrentTimeLocal() { return GetCurrentTimeUtc().ToLocal(); }

    // Whether the time came from a server. A change raises "TrustedTimeChanged".
    static bool TrustedTime();
    static void SetTrustedTime(bool trusted);
    static void SetTrustedTime(DateTime serverUtc);
    // A game server has told its time, or could not: then the time host is asked until one of them does.
    void TakeServerTime(std::optional<DateTime> serverUtc);
    static bool TriedNTPTime(); // whether that has happened
    // Where the time is asked for whenever the time host fails. May be empty.
    static void SetGameServer(std::string address);

    // Every saved date is read through this where it counts. One that is later than it can be was written while the
    // clock was wrong, and would lock until then what waits for it: `instead` takes its place. It takes a trusted clock
    // to say.
    static DateTime Believable(DateTime saved, DateTime latest, DateTime instead);
    static DateTime Believable(DateTime saved, DateTime latest) { return Believable(saved, latest, latest); }

    // The value of a "DATE" header, in UTC. What cannot be read is logged.
    static std::optional<DateTime> FormattingGMT(std::string_view text);

protected:
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    void AskAgain();
    Routine FetchTime();

    Ref<Running> m_getWWWServerTimeRoutine;

    DESCRIBE(TimeValidation, MonoSingleton<TimeValidation>)
};
