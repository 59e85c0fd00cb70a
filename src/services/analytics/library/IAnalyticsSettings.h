#pragma once
#include <string_view>

// All that the AnalyticsSystem knows of the game.
class IAnalyticsSettings {
public:
    virtual ~IAnalyticsSettings() = default;

    virtual std::string_view GameID() const = 0;
    virtual std::string_view Environment() const = 0;
    virtual std::string_view ServerBaseURL() const = 0; // may be empty: events are then only recorded
    virtual bool SendData() const = 0;                  // if not, they go into the telemetry file
    virtual int MaxQueueLength() const = 0;             // of a batch
    virtual int MaxSendAttempts() const = 0;            // after the first
    virtual bool PersistentEventIndex() const = 0;

    // These may change at any time.
    virtual bool IsAnalyticsEventsSendingAllowed() const = 0;
    virtual bool IsAnalyticsEventsCollectionAllowed() const = 0;
    virtual bool IsAnalyticsEventToManualQueueCollectionEnabled(int category) const = 0;
    virtual bool IsApplicationQuitting() const = 0; // nobody would hear a reply any more
};
