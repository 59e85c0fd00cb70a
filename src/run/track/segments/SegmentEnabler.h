#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"

class TrackSegment;

// Shows and hides pieces of track a few objects at a time, so that no frame of a run takes long over it.
// The TrackGenerator owns it; requests go to the one that took them last.
class SegmentEnabler : public Tracked, public HasInstance<SegmentEnabler> {
public:
    void TakeRequests() { s_instance = this; }
    static void RequestUpdate(TrackSegment& segment);

    bool IsProcessingPending() const { return m_currentSegment || !m_segmentsToUpdate.empty(); }
    void ProcessQueue(); // all of it, now
    // From the next frame on, until the host's routines are stopped.
    void RestartEnablingWith(Component& host) { host.StartRoutine(ProcessWithinBudget()); }
    // Drops all work, the piece in progress too.
    void Reset();

private:
    Routine ProcessWithinBudget();
    void ProcessSingleQueueItem();

    PooledList<Ref<TrackSegment>> m_segmentsToUpdate;
    Ref<TrackSegment> m_currentSegment;
    PooledList<Ref<Object>> m_segmentTransformsToUpdate;
};
