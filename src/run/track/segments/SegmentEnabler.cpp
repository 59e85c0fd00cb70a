#include "run/track/segments/SegmentEnabler.h"
#include "run/track/pacing/FrameTimeSentinal.h"
#include "run/track/segments/TrackSegment.h"

namespace {

// Removes and returns the first object that still exists. Returns null if there is none.
template <class T> Ref<T> TakeFirst(PooledList<Ref<T>>& queue) {
    std::erase(queue, nullptr);
    if (queue.empty()) return {};
    const Ref<T> first = queue.front();
    queue.erase(queue.begin());
    return first;
}

}

void SegmentEnabler::RequestUpdate(TrackSegment& segment) {
    if (s_instance) s_instance->m_segmentsToUpdate.push_back(segment);
}

void SegmentEnabler::ProcessQueue() {
    while (IsProcessingPending()) ProcessSingleQueueItem();
}

void SegmentEnabler::Reset() {
    m_segmentsToUpdate.clear();
    m_currentSegment = nullptr;
}

Routine SegmentEnabler::ProcessWithinBudget() {
    for (;;) {
        co_await NextFrame();
        // Do at least one step per frame. Otherwise, track generation would wait forever on a slow device.
        do ProcessSingleQueueItem();
        while (IsProcessingPending() && !FrameTimeSentinal::IsFramerateImportant());
    }
}

void SegmentEnabler::ProcessSingleQueueItem() {
    if (!m_currentSegment) {
        m_segmentTransformsToUpdate.clear();
        m_currentSegment = TakeFirst(m_segmentsToUpdate);
        if (m_currentSegment) m_currentSegment->PushTransformsToEnable(m_segmentTransformsToUpdate);
        return;
    }
    if (const Ref<Object> part = TakeFirst(m_segmentTransformsToUpdate)) m_currentSegment->SetGameplayEnabledOn(*part);
    if (m_segmentTransformsToUpdate.empty()) m_currentSegment = nullptr;
}
