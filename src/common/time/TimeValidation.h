#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

struct VriskServerConnectionInfo;

// The clock of all daily and timed rules. It starts from the device's time, takes a server's as soon as one is known
// and then goes on frame by frame, so that setting the device's clock gains nothing. One for the whole game.
class TimeValidation : public Component {
public:
    static DateTime GetCurrentTimeUtc();
    static DateTime GetCurrentTimeLocal() { return GetCurrentTimeUtc().ToLocal(); }

    // Whether the time came from a server. A change raises "TrustedTimeChanged".
    static bool TrustedTime();
    static void SetTrustedTime(bool trusted);
    static void SetTrustedTime(DateTime serverUtc);
    // Whether the game server has been asked.
    static bool TriedNTPTime();

    // The value of a "DATE" header, in UTC. What cannot be read is logged.
    static std::optional<DateTime> FormattingGMT(std::string_view text);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);
    Routine FetchTime();

    Ref<Running> m_getWWWServerTimeRoutine;

    DESCRIBE(TimeValidation, Component)
};
