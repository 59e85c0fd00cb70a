#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"

class TrackSegment;

// Shows and hides track segments, a few objects per frame, so that no frame of a run takes too long. Owned by the
// TrackGenerator.
class SegmentEnabler : public Tracked, public HasInstance<SegmentEnabler> {
public:
    // From now on, RequestUpdate adds segments to the queue of this instance.
    void TakeRequests() { s_instance = this; }
    static void RequestUpdate(TrackSegment& segment);

    bool IsProcessingPending() const { return m_currentSegment || !m_segmentsToUpdate.empty(); }
    // Shows or hides all waiting track segments at once. Normally, this work is spread over several frames.
    void ProcessQueue();
    // Starts a routine on `host` that shows or hides the track segments passed to RequestUpdate(), a few objects per
    // frame.
    void RestartEnablingWith(Component& host) { host.StartRoutine(ProcessWithinBudget()); }
    // Forgets all track segments that still wait to be shown or hidden.
    void Reset();

private:
    Routine ProcessWithinBudget();
    void ProcessSingleQueueItem();

    PooledList<Ref<TrackSegment>> m_segmentsToUpdate;
    Ref<TrackSegment> m_currentSegment;
    PooledList<Ref<Object>> m_segmentTransformsToUpdate;
};
