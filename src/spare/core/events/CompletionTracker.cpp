/*
 * Keeps a record for each message in flight. Begin fills it, reports from subscribers reach
 * OnSubscriberFinished, and the routine started by RunTimeout watches for destroyed subscribers
 * and the deadline. Whichever path sees the end first calls Finish, which empties the id, so the
 * other finds no record.
 */
#include "spare/core/events/CompletionTracker.h"

namespace Quovell {

int CompletionTracker::Begin(int subscriberCount, IsAlive isAlive, Callback<void()> finished) {
    // An empty id matches an unused record, which is refilled before the vector grows.
    CompletionData* const spare = InFlight(std::nullopt);
    CompletionData& data = spare ? *spare : m_records.emplace_back();
    data.id = m_nextMessageID++;
    data.reported.assign(subscriberCount, false);
    data.finishedCount = 0;
    data.isAlive = std::move(isAlive);
    data.finishedCallback = finished;
    return *data.id;
}

CompletionTracker::CompletionData* CompletionTracker::InFlight(std::optional<int> id) {
    const auto found = std::ranges::find(m_records, id, &CompletionData::id);
    return found == m_records.end() ? nullptr : &*found;
}

void CompletionTracker::OnSubscriberFinished(int id, int index) {
    CompletionData* const data = InFlight(id);
    if (!data) return;
    data->reported[index] = true;
    ++data->finishedCount;
    if (AllReported(*data)) Finish(*data);
}

void CompletionTracker::RunTimeout(int id, int timeoutMs) {
    if (InFlight(id))
        StartRoutine(*this, Timeout(id, timeoutMs < 0 ? INFINITY : Clock::RealTime() + timeoutMs / 1000.0));
}

Routine CompletionTracker::Timeout(int id, double deadline) {
    // Looks the record up by id each time, because m_records may reallocate or reuse it during the
    // wait.
    co_await Until([&] { return !InFlight(id) || AllReported(*InFlight(id)) || Clock::RealTime() >= deadline; });
    if (CompletionData* data = InFlight(id)) Finish(*data);
}

bool CompletionTracker::AllReported(const CompletionData& data) {
    const int count = int(data.reported.size());
    int gone = 0;
    // Skips destroyed subscribers that had reported, so none counts twice: with 3 subscribers, 2
    // finished and 1 gone gives 2 + 1 >= 3.
    for (int i = 0; i < count; ++i) gone += !data.reported[i] && !data.isAlive(i);
    return data.finishedCount + gone >= count;
}

// Marks the record as unused before calling finishedCallback, which may start a new message in the same record.
void CompletionTracker::Finish(CompletionData& data) {
    data.id.reset();
    std::exchange(data.finishedCallback, {})();
}

}
