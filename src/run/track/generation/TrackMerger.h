#pragma once
#include "core/systems/MonoSingleton.h"

namespace engine {
class MeshRenderer;
}

// Offers what stands still on a newly laid track for merging, on devices that have the memory for it. One for the whole
// game; lives in the game scene, and may be left out.
class TrackMerger : public MonoSingleton<TrackMerger> {
public:
    Routine PerformStaticBatching(Ref<Object> pieces);
    static PooledList<Ref<MeshRenderer>> FindMergeable(Object& pieces);

    DESCRIBE(TrackMerger, MonoSingleton<TrackMerger>)
};
