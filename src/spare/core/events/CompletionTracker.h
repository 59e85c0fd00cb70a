#pragma once
#include "core/Engine.h"

namespace Quovell {

// Notifies a publisher when all subscribers have finished with a message, or when a time limit has passed.
class CompletionTracker : public Tracked {
public:
    // Each subscriber must call this exactly once, when it has finished with a message. Does nothing if the message has
    // already timed out.
    struct Completed {
        void operator()() const {
            if (tracker) tracker->OnSubscriberFinished(id, index);
        }

        Ref<CompletionTracker> tracker;
        int id = 0, index = 0;
    };
    using IsAlive = std::function<bool(int index)>;

    // Starts tracking a message and returns its id. `finished` is called when all subscribers that still exist have
    // handled the message, or after the time-out set by RunTimeout.
    int Begin(int subscriberCount, IsAlive isAlive, Callback<void()> finished);
    // Starts the time limit within which all subscribers must finish with message `id`. Must be called after the
    // message has been sent to all subscribers. A negative `timeoutMs` means no limit.
    void RunTimeout(int id, int timeoutMs);
    // Forgets all tracked messages. Their publishers are not notified when the subscribers have finished.
    void Invalidate() { m_records.clear(); }
    // Has no effect: nothing is written about subscribers that miss a time-out.
    void EnableDebugInformation(bool enable) { m_includeDebugInformation = enable; }

private:
    struct CompletionData {
        std::optional<int> id; // empty while this record is unused
        std::vector<bool> reported;
        int finishedCount = 0;
        IsAlive isAlive;
        Callback<void()> finishedCallback;
    };

    CompletionData* InFlight(std::optional<int> id);
    void OnSubscriberFinished(int id, int index);
    Routine Timeout(int id, double deadline);
    static bool AllReported(const CompletionData& data);
    void Finish(CompletionData& data);

    std::vector<CompletionData> m_records;
    int m_nextMessageID = 0;
    bool m_includeDebugInformation = false;
};

}
