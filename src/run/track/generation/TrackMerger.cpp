/*
 * Collects the mesh renderers below the given object and hands them to MergeMeshes one frame
 * later, if the device supports static batching.
 */
#include "run/track/generation/TrackMerger.h"
#include "engine/graphics/assets/MeshMerging.h"
#include "run/player/ZoltSplineTracker.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(TrackMerger);

Routine TrackMerger::PerformStaticBatching(Ref<Object> pieces) {
    if (!FeatureSupport::IsSupported("Static Batching")) co_return;
    const PooledList<Ref<MeshRenderer>> renderers = FindMergeable(*pieces);
    co_await NextFrame();
    MergeMeshes(renderers, ZoltSplineTracker::WorldTransform());
}

PooledList<Ref<MeshRenderer>> TrackMerger::FindMergeable(Object& pieces) {
    PooledList<Ref<MeshRenderer>> renderers = pieces.FindAllBelow<MeshRenderer>();
    // Objects with these tags keep their own meshes, and a renderer without a mesh has nothing to
    // merge.
    std::erase_if(renderers, [](const Ref<MeshRenderer>& renderer) {
        const std::string_view tag = renderer->GetObject().Tag();
        return tag == "MovableShadow" || tag == "Dynamic" || !renderer->GetMesh();
    });
    return renderers;
}
