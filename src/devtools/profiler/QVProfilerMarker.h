#pragma once
#include "core/Engine.h"
#include "engine/profiling/PerformanceCounter.h"

namespace Quovell {

ENUMERATION(QVProfilerCategory, Memory, Input, Vr, Loading, Network, Lighting, Particles, Video, Audio, Ai, Animation,
            Physics, Gui, Scripts, Render, VirtualTexturing, Internal)

// The counters that the profiler can show. Counters that the engine does not have (see EngineCounters) are shown as
// "NA".
ENUMERATION(QVProfilerMarker, None, PlayerLoop = 100, EditorLoop, ProfilerCollectEditorStats, BehaviourUpdate = 200,
            RoutinesDelayedCalls, FixedBehaviourUpdate, LateScriptRunBehaviourPass, ScriptRunBehaviourPass,
            WaitForTargetFPS = 300, GfxPresentFrame, GfxProcessCommands, GfxWaitForCommands,
            GfxWaitForPresentOnGfxThread, GfxWaitForRenderThread, GCAlloc = 400, GCCollect, ScriptJIT, NativeMalloc,
            Idle = 500, JobComplete, SemaphoreWaitForSignal, WaitForJobGroupID, PhysicsFetchResults = 600,
            PhysicsInterpolation, PhysicsProcessing, PhysicsProcessingCloth, PhysicsProcessReports, PhysicsSimulate,
            PhysicsUpdateBodies, PhysicsUpdateCloth, SystemUsedMemory = 700, TotalUsedMemory, TotalReservedMemory,
            GCUsedMemory, GCReservedMemory, GfxUsedMemory, GfxReservedMemory, AudioUsedMemory, AudioReservedMemory,
            VideoUsedMemory, VideoReservedMemory, ProfilerUsedMemory, ProfilerReservedMemory, ObjectCount, TextureCount,
            TextureMemory, MeshCount, MeshMemory, MaterialCount, MaterialMemory, AnimClipCount, AnimClipMemory,
            AssetCount, NodeCount, SceneObjectCount, GCAllocationInFrameCount, GCAllocatedInFrame,
            SetPassCallsCount = 800, DrawCallsCount, BatchesCount, TrianglesCount, VerticesCount,
            DynamicBatchedDrawCallsCount, DynamicBatchesCount, DynamicBatchedTrianglesCount,
            DynamicBatchedVerticesCount, DynamicBatchingTime, StaticBatchedDrawCallsCount, StaticBatchesCount,
            StaticBatchedTrianglesCount, StaticBatchedVerticesCount, InstancedBatchedDrawCallsCount,
            InstancedBatchesCount, InstancedBatchedTrianglesCount, InstancedBatchedVerticesCount, UsedTexturesCount,
            UsedTexturesBytes, RenderTexturesCount, RenderTexturesBytes, RenderTexturesChangesCount, UsedBuffersCount,
            UsedBuffersBytes, VertexBufferUploadInFrameCount, VertexBufferUploadInFrameBytes,
            IndexBufferUploadInFrameCount, IndexBufferUploadInFrameBytes, ShadowCastersCount)

namespace QVProfilerCategoryConverter {
CounterCategory ToProfilerCategory(QVProfilerCategory category);
}

namespace QVProfilerMarkerConverter {
std::string GetName(QVProfilerMarker marker); // such as "Draw Calls Count" or "Physics.Simulate"
}

}
