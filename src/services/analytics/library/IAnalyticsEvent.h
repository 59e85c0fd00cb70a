#pragma once
#include <memory>
#include <string>

// An analytics event that the AnalyticsSystem converts to JSON. If some of its data are not known yet, the event waits
// for them.
class IAnalyticsEvent {
public:
    // False while some of the event's data are unknown. The event then waits, and gets the data by SetLateData.
    virtual bool IsLateDataReady() const = 0;
    virtual void SetLateData() = 0;
    // Appends the event as a JSON object in one line.
    virtual void CreateData(std::string& json) const = 0;
    // Called when the event is no longer needed.
    virtual void ReleaseEvent() = 0;

    struct Release {
        void operator()(IAnalyticsEvent* event) const { event->ReleaseEvent(); }
    };

protected:
    ~IAnalyticsEvent() = default;
};

using AnalyticsEventPtr = std::unique_ptr<IAnalyticsEvent, IAnalyticsEvent::Release>;
