#pragma once
#include "core/systems/MonoSingleton.h"

namespace engine {
class MeshRenderer;
}

// Passes the static meshes of a new track to MergeMeshes, on devices with enough memory. Lives in the game scene.
class TrackMerger : public MonoSingleton<TrackMerger> {
public:
    Routine PerformStaticBatching(Ref<Object> pieces);
    static PooledList<Ref<MeshRenderer>> FindMergeable(Object& pieces);

    DESCRIBE(TrackMerger, MonoSingleton<TrackMerger>)
};
