#pragma once
#include "core/Engine.h"
#include "services/analytics/library/AnalyticsFiles.h"
#include "services/analytics/library/IAnalyticsEvent.h"
#include "services/analytics/library/IAnalyticsSettings.h"
#include <map>

// Queues analytics events, and posts them to the analytics server as JSON. Unsent events are stored in files. Used
// through the class Analytics.
class AnalyticsSystem : public Tracked {
public:
    // Capacities of the event lists. When a list is full, a new event replaces the oldest.
    static constexpr std::size_t mostWaitingForLateData = 10, mostQueued = 300;

    void Initialise(std::unique_ptr<IAnalyticsSettings> settings);
    IAnalyticsSettings* GetAnalyticsSettings() const { return m_analyticsSettings.get(); } // null before Initialise
    void ApplicationPause(bool paused);
    void Shutdown();

    // Analytics events are numbered in order. Returns the number for a new event, or -1 if the system isn't running.
    int GetEventIndex() { return m_analyticsSettings ? m_eventIndex++ : -1; }
    void ResetEventIndex() { m_eventIndex = 0; }

    // Adds the event to the queue whose events are posted in batches.
    void PushAnalyticsEventToAutomaticQueue(AnalyticsEventPtr event) { Push({std::move(event), Road::Automatic}); }
    // Keeps the event until ProcessManualQueue is called with its category.
    void PushAnalyticsEventToManualQueue(AnalyticsEventPtr event, int category);
    void ProcessAnalyticsEventImmediately(AnalyticsEventPtr event) { Push({std::move(event), Road::Immediate}); }
    void ProcessManualQueue(int category);

    void ClearAnalyticsEventsCached();

private:
    enum class Road { Automatic, Manual, Immediate };
    struct Pushed {
        AnalyticsEventPtr event;
        Road road;
        int category = 0;
    };
    using Holder = AnalyticsEventDataHolder;
    using Holders = std::vector<Holder>;
    static constexpr int heldBack = 0; // m_manualQueues[heldBack] contains the events that must not be sent yet

    void ValidateSettings() const;
    bool AcceptsCategory(int category) const;

    void Push(Pushed pushed);
    void Convert(Pushed pushed);
    void Enqueue(Holders& queue, Holder holder);
    bool HoldsEvents() const;
    void KeepWatch();
    Routine Watch();
    void CatchUp();

    void Pump();
    void SendQueue(int category);
    void Send(std::span<Holder> holders, bool automaticBatch = false);
    void Post(Holders batch, bool automaticBatch);
    void OnReply(Holders batch, bool received, bool automaticBatch);
    void Retry(Holders batch);

    void Stop();
    void Store();
    void Restore();

    Holder NewHolder();
    void Release(Holder& holder);

    std::unique_ptr<IAnalyticsSettings> m_analyticsSettings;
    int m_eventIndex = 0;

    std::vector<Pushed> m_waitingForLateData;
    Holders m_automaticQueue;
    std::map<int, Holders> m_manualQueues; // unsent events, by event category
    bool m_postInProgress = false;         // true while a batch of events from m_automaticQueue is being posted
    Ref<Running> m_watch;
    // Exists while the system runs. HTTP callbacks hold a Ref to it, and ignore a reply that comes later.
    std::optional<Tracked> m_running;

    std::vector<std::string> m_spareTexts; // reused, so that a new event allocates no memory
};
