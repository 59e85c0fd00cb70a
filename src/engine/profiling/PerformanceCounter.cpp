/*
 * Hands the value of each recorded counter to its recorders once per frame. Attach() puts a
 * counter on a shared list, EndFrame() walks that list, and HandOutSample() passes the sum to
 * Take().
 */
#include "engine/profiling/PerformanceCounter.h"
#include "engine/base/Clock.h"
#include "engine/base/Shared.h"
#include <algorithm>

namespace engine {
namespace {

constexpr double lookUpInterval = 0.5;

struct RecordedCounters {
    std::vector<Ref<PerformanceCounter>> all;
};

}

void PerformanceCounter::EndFrame() {
    RecordedCounters* recorded = SharedIfMade<RecordedCounters>();
    if (!recorded) return;
    std::erase_if(recorded->all, [](Ref<PerformanceCounter> counter) { return !counter || !counter->IsRecorded(); });
    for (const Ref<PerformanceCounter>& counter : recorded->all) counter->HandOutSample();
}

void PerformanceCounter::Attach(CounterRecorder& recorder) {
    if (std::ranges::count(m_recorders, &recorder) > 0) return;
    // Drops what was added while nobody recorded, and makes a gauge due at the next EndFrame().
    if (!IsRecorded()) {
        m_sum = 0;
        m_nextLookUp = 0;
    }
    m_recorders.push_back(&recorder);
    std::vector<Ref<PerformanceCounter>>& recorded = Shared<RecordedCounters>().all;
    // A counter whose recorder stopped and restarted within a frame is still listed. A second
    // entry would hand out two samples.
    if (std::ranges::count(recorded, Ref(this)) == 0) recorded.push_back(this);
}

void PerformanceCounter::HandOutSample() {
    if (m_gauge && Clock::UnscaledTime() >= m_nextLookUp) {
        m_sum = m_gauge();
        m_nextLookUp = Clock::UnscaledTime() + lookUpInterval;
    }
    for (CounterRecorder* recorder : m_recorders) recorder->Take(m_sum);
    // A gauge keeps its value between look-ups.
    if (!m_gauge) m_sum = 0;
}

void CounterRecorder::Start() {
    if (m_counter) m_counter->Attach(*this);
}

void CounterRecorder::Stop() {
    if (m_counter) std::erase(m_counter->m_recorders, this);
}

void CounterRecorder::Take(std::int64_t sample) {
    m_samples.push_back(sample);
    if (std::ssize(m_samples) > m_capacity) m_samples.erase(m_samples.begin());
}

}
