#pragma once
#include "core/systems/ISystem.h"
#include "devtools/profiler/QVProfilerGroup.h"

namespace Quovell {

// Owns the groups and counters of the profiler, and measures the latest frames while it is enabled. On the same object
// as the QVProfilerConsole.
class QVProfilerDataManager : public Component, public ISystem {
public:
    static constexpr std::size_t FramerateSampleCount = 60;

    // Returns seconds of real time, or 0 before the first frame.
    float AverageFrameDeltaTime() const;
    float MinFrameDeltaTime() const { return m_framerateSamples.empty() ? 0 : std::ranges::min(m_framerateSamples); }
    float MaxFrameDeltaTime() const { return m_framerateSamples.empty() ? 0 : std::ranges::max(m_framerateSamples); }
    float CurrentFrameDeltaTime() const { return m_framerateSamples.empty() ? 0 : m_framerateSamples.back(); }
    int AverageFPS() const;
    // The processor time is never measured, so this function returns the average frame time.
    double CPUMilliseconds() const;
    // Always empty, because the time of the graphics card is never measured.
    std::optional<double> GPUMilliseconds() const;

    std::span<const std::unique_ptr<QVProfilerGroup>> GroupList() const { return m_groupList; }
    void StartGroupProfiling(bool forceVisible);
    void StopGroupProfiling(bool forceInvisible);

    // Adds a performance counter to a group, and creates the group if necessary. Throws if the counter was already
    // added.
    void StartTrackingProfilerMarker(PerformanceCounter& marker, QVProfilerCategory category,
                                     std::string_view groupName, std::string_view displayName, std::uint32_t bufferSize,
                                     bool activeByDefault, QVProfilerData::SampleType sampleType);
    void StopTrackingProfilerMarker(QVProfilerCategory category, std::string_view groupName,
                                    std::string_view displayName);

    std::string GetProfilerSnapshot(bool activeOnly) const;
    void LogProfilerSnapshot(bool activeOnly) const;
    void Action_ProfilerLogActiveDataSnapshot() const { LogProfilerSnapshot(/*activeOnly=*/true); }
    void Action_ProfilerLogDataSnapshot() const { LogProfilerSnapshot(/*activeOnly=*/false); }

protected:
    void OnCreate() override;
    void OnEnable() override { m_framerateSamples.clear(); }
    void OnUpdate() override;
    void OnDisable() override { StopGroupProfiling(/*forceInvisible=*/false); }
    void OnDestroy() override;
    void OnPause(bool) override { m_wasPaused = true; }

private:
    void InitialiseProfilerData();
    void Shutdown();
    QVProfilerGroup* FindGroup(std::string_view name, QVProfilerCategory category) const;

    std::vector<Ref<QVProfilerGroupDefinition>> m_groupDefinitionArray;

    std::vector<std::unique_ptr<QVProfilerData>> m_dataList;
    std::map<std::string, std::unique_ptr<QVProfilerData>> m_customDataList;
    std::vector<std::unique_ptr<QVProfilerGroup>> m_groupList;
    std::vector<float> m_framerateSamples; // newest last
    FrameTimers m_timers;
    bool m_wasPaused = false; // if true, ignore the next frame time, which includes the time in the background

    DESCRIBE(QVProfilerDataManager, Component, m_groupDefinitionArray, Action_ProfilerLogActiveDataSnapshot,
             Action_ProfilerLogDataSnapshot)
};

}

using Quovell::QVProfilerDataManager;
