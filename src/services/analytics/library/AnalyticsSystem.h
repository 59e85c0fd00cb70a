#pragma once
#include <map>

#include "core/Engine.h"
#include "services/analytics/library/AnalyticsFiles.h"
#include "services/analytics/library/IAnalyticsEvent.h"
#include "services/analytics/library/IAnalyticsSettings.h"

// Turns events into JSON, queues them, posts them to the receiver, tries again what fails, and keeps the rest in files.
// It knows nothing of the game. There is one, behind Analytics; until it is initialised it does nothing.
//
// Without a receiver's address there are no batches and no files: events go to a list of the newest.
class AnalyticsSystem : public Tracked {
public:
    // In each of these the newest displaces the oldest.
    static constexpr std::size_t mostWaitingForLateData = 10, mostQueued = 300, mostRecorded = 256;

    void Initialise(std::unique_ptr<IAnalyticsSettings> settings);
    IAnalyticsSettings* GetAnalyticsSettings() const { return m_analyticsSettings.get(); } // may be none
    void ApplicationPause(bool paused);
    void Shutdown();
    void Forget(); // shuts down too, and keeps no event, not even those in files

    // Each call takes the next; -1 while it is not initialised.
    int GetEventIndex() { return m_analyticsSettings ? m_eventIndex++ : -1; }
    void ResetEventIndex() { m_eventIndex = 0; }

    // The three roads: in batches, one at a time; with all of its category, when that is processed; alone and at once.
    void PushAnalyticsEventToAutomaticQueue(AnalyticsEventPtr event) { Push({std::move(event), Road::Automatic}); }
    void PushAnalyticsEventToManualQueue(AnalyticsEventPtr event, int category);
    void ProcessAnalyticsEventImmediately(AnalyticsEventPtr event) { Push({std::move(event), Road::Immediate}); }
    void ProcessManualQueue(int category);

    void ClearAnalyticsEventsCached();

    std::vector<std::string_view> Recorded() const; // the newest last

private:
    enum class Road { Automatic, Manual, Immediate };
    struct Pushed {
        AnalyticsEventPtr event;
        Road road;
        int category = 0;
    };
    using Holder = AnalyticsEventDataHolder;
    using Holders = std::vector<Holder>;
    static constexpr int heldBack = 0; // the category of what was due while sending was not allowed

    void ValidateSettings() const;
    bool AcceptsCategory(int category) const;
    bool OnlyRecords() const;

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
    void Record(std::string_view data);

    void Stop();
    void Store();
    void Restore();

    Holder NewHolder();
    void Release(Holder& holder);

    std::unique_ptr<IAnalyticsSettings> m_analyticsSettings;
    int m_eventIndex = 0;

    std::vector<Pushed> m_waitingForLateData;
    Holders m_automaticQueue;
    std::map<int, Holders> m_manualQueues; // by category
    bool m_postInProgress = false;         // of an automatic batch
    Ref<Running> m_watch;
    std::optional<Tracked> m_running; // from Initialise to Shutdown: a reply counts only within the same

    std::vector<std::string> m_spareTexts; // keep their capacity, so that an event allocates nothing
    std::vector<std::string> m_recorded;   // a ring
    std::size_t m_recordedCount = 0;
};
