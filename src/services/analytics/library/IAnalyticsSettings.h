#pragma once
#include <string_view>

// Settings that a game provides for the AnalyticsSystem: where, when and how events are sent.
class IAnalyticsSettings {
public:
    virtual ~IAnalyticsSettings() = default;

    virtual std::string_view GameID() const = 0;
    virtual std::string_view Environment() const = 0;
    virtual std::string_view ServerBaseURL() const = 0; // address of the analytics server; if empty, nothing is sent
    virtual bool SendData() const = 0;                  // if false, events are written to a file and not posted
    virtual int MaxQueueLength() const = 0;             // when the queue has this many events, they are posted
    virtual int MaxSendAttempts() const = 0;            // further attempts after the first
    virtual bool PersistentEventIndex() const = 0;

    // While this is false, events wait in a queue. The value may change at any time.
    virtual bool IsAnalyticsEventsSendingAllowed() const = 0;
    virtual bool IsAnalyticsEventsCollectionAllowed() const = 0;
    virtual bool IsAnalyticsEventToManualQueueCollectionEnabled(int category) const = 0;
    virtual bool IsApplicationQuitting() const = 0; // if true, no events are sent, because no reply could arrive
};
