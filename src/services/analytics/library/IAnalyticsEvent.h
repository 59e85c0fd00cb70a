#pragma once
#include <memory>
#include <string>

// An event on its way from whoever made it to the moment at which the AnalyticsSystem turns it into text.
class IAnalyticsEvent {
public:
    // Some of its values may not be known yet. It waits until they are, and takes them then.
    virtual bool IsLateDataReady() const = 0;
    virtual void SetLateData() = 0;
    // Appends it as a JSON object of one line.
    virtual void CreateData(std::string& json) const = 0;
    // Back to its pool.
    virtual void ReleaseEvent() = 0;

    struct Release {
        void operator()(IAnalyticsEvent* event) const { event->ReleaseEvent(); }
    };

protected:
    ~IAnalyticsEvent() = default;
};

using AnalyticsEventPtr = std::unique_ptr<IAnalyticsEvent, IAnalyticsEvent::Release>;
