#pragma once
#include "core/Engine.h"

namespace Quovell {

// Counts the reports for the publishes of one channel, and tells each publisher once that his is over: at the last
// report or at the time-out. Reports are counted, not matched: a subscriber's second one counts too.
class CompletionTracker : public Tracked {
public:
    // What a subscriber calls when he has finished with a message. He may keep it; too late, it does nothing.
    struct Completed {
        void operator()() const {
            if (tracker) tracker->OnSubscriberFinished(id, index);
        }

        Ref<CompletionTracker> tracker;
        int id = 0, index = 0;
    };
    using IsAlive = std::function<bool(int index)>;

    // Answers with the id of the publish. A subscriber that goes without a report counts as reported.
    int Begin(int subscriberCount, IsAlive isAlive, Callback<void()> finished);
    // When all subscribers have been called. Real time; a negative one never ends.
    void RunTimeout(int id, int timeoutMs);
    // No publish in flight will finish.
    void Invalidate() { m_records.clear(); }
    // A development build then logs who has not reported by the time-out.
    void EnableDebugInformation(bool enable) { m_includeDebugInformation = enable; }

private:
    struct CompletionData {
        std::optional<int> id; // none while it is free for the next publish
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
