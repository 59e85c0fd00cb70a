/*
 * Owns the profiler's counters and groups, and averages the frame time. OnCreate builds groups
 * from the definitions, and other code can add its own counters while the game runs. The lists of
 * data objects own the counters, while the groups hold references to them, through which recording
 * is started and stopped. The console and the snapshot read the groups and the averages from here.
 */
#include "devtools/profiler/QVProfilerDataManager.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "devtools/profiler/QVProfilerUtils.h"
#include <numeric>

namespace Quovell {

REGISTER_TYPE(QVProfilerDataManager);

namespace {

// Starting and stopping must pass the same three values, since this key is how a custom marker is
// found again.
std::string KeyOf(std::string_view groupName, QVProfilerCategory category, std::string_view displayName) {
    return fmt::format("{}{}{}", groupName, NameOf(category), displayName);
}

}

void QVProfilerDataManager::OnCreate() {
    ProcessManager::RegisterSystem(this);
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&QVProfilerDataManager::Shutdown>(this));
    // OnUpdate adds a sample before it removes the oldest, so the list is briefly one longer than
    // its limit. The extra place avoids a reallocation then.
    m_framerateSamples.reserve(FramerateSampleCount + 1);
    InitialiseProfilerData();
}

void QVProfilerDataManager::OnDestroy() { ProcessManager::UnregisterSystem(this); }

void QVProfilerDataManager::Shutdown() {
    // The groups go first, while the counters that their references point to still exist.
    m_groupList.clear();
    m_dataList.clear();
}

void QVProfilerDataManager::InitialiseProfilerData() {
    for (const Ref<QVProfilerGroupDefinition>& definition : m_groupDefinitionArray) {
        if (!definition) continue;
        QVProfilerGroup& group = *m_groupList.emplace_back(
            new QVProfilerGroup(definition->m_groupName, definition->m_category, definition->m_shownByDefault));
        for (const QVProfilerLayoutDefinition& layout : definition->m_dataDefinition) {
            QVProfilerLayout::References references;
            // Each definition gets its own recorder, even if two groups name the same counter, so
            // stopping it in one group doesn't affect the other.
            for (const QVProfilerDataDefinition& data : layout.m_dataDefinitionList)
                references.push_back(m_dataList.emplace_back(new QVProfilerData(data, group.Category))->GetReference());
            group.AddData(layout, std::move(references));
        }
    }
}

void QVProfilerDataManager::OnUpdate() {
    // Skips one update after a pause and clears the flag, because that frame's time could contain
    // the pause and would distort the average.
    if (std::exchange(m_wasPaused, false)) return;
    m_framerateSamples.push_back(Clock::UnscaledFrameTime());
    if (m_framerateSamples.size() > FramerateSampleCount) m_framerateSamples.erase(m_framerateSamples.begin());
}

float QVProfilerDataManager::AverageFrameDeltaTime() const {
    // Avoids a division by zero before the first sample. AverageFPS treats the 0 as "no value yet"
    // and returns 0 as well.
    if (m_framerateSamples.empty()) return 0;
    return std::reduce(m_framerateSamples.begin(), m_framerateSamples.end()) / m_framerateSamples.size();
}

// Averages the times and not the rates: frames of 10 ms and 30 ms have a mean of 20 ms, which
// gives 50 FPS, while the mean of their rates would be about 67.
int QVProfilerDataManager::AverageFPS() const {
    const float seconds = AverageFrameDeltaTime();
    return seconds > 0 ? RoundToInt(1 / seconds) : 0;
}

double QVProfilerDataManager::CPUMilliseconds() const {
    // cpuFrequency is used as a time in seconds, so 0.0125 gives 12.5 ms. If it is 0, the average
    // frame time stands in for it.
    return 1000.0 * (m_timers.cpuFrequency != 0 ? m_timers.cpuFrequency : AverageFrameDeltaTime());
}

std::optional<double> QVProfilerDataManager::GPUMilliseconds() const {
    // Unlike the CPU time, this has no substitute: a 0 becomes an empty result, which is displayed
    // as "NA".
    return m_timers.gpuFrequency != 0 ? std::optional(1000.0 * m_timers.gpuFrequency) : std::nullopt;
}

void QVProfilerDataManager::StartGroupProfiling(bool forceVisible) {
    for (const auto& group : m_groupList) {
        if (forceVisible) group->ToggleVisible(true);
        group->StartGroupProfiling();
    }
}

void QVProfilerDataManager::StopGroupProfiling(bool forceInvisible) {
    for (const auto& group : m_groupList) {
        if (forceInvisible) group->ToggleVisible(false);
        group->StopGroupProfiling();
    }
}

// Name and category must both match, so groups of the same name can exist in two categories. The
// pointer belongs to m_groupList; it is null if there is no such group.
QVProfilerGroup* QVProfilerDataManager::FindGroup(std::string_view name, QVProfilerCategory category) const {
    for (const auto& group : m_groupList)
        if (group->Name == name && group->Category == category) return group.get();
    return nullptr;
}

void QVProfilerDataManager::StartTrackingProfilerMarker(PerformanceCounter& marker, QVProfilerCategory category,
                                                        std::string_view groupName, std::string_view displayName,
                                                        std::uint32_t bufferSize, bool activeByDefault,
                                                        QVProfilerData::SampleType sampleType) {
    // operator[] creates an empty entry for a new key, so a filled one means that the marker is
    // already tracked.
    std::unique_ptr<QVProfilerData>& data = m_customDataList[KeyOf(groupName, category, displayName)];
    if (data) throw std::invalid_argument(fmt::format("the marker \"{}\" is tracked already", displayName));
    data.reset(new QVProfilerData(marker, std::string(displayName), bufferSize, sampleType, activeByDefault));
    QVProfilerGroup* group = FindGroup(groupName, category);
    // The first marker of a group creates it, and later ones join it. activeByDefault sets the
    // visibility of a new group, but doesn't change that of an existing one.
    if (!group)
        group = m_groupList.emplace_back(new QVProfilerGroup(std::string(groupName), category, activeByDefault)).get();
    group->AddData(data->GetReference(), std::string(displayName));
}

void QVProfilerDataManager::StopTrackingProfilerMarker(QVProfilerCategory category, std::string_view groupName,
                                                       std::string_view displayName) {
    // Erasing a key that isn't there does nothing, so stopping an unknown marker is allowed. The
    // group stays in the list even if this was its last marker, and the next start finds it again.
    m_customDataList.erase(KeyOf(groupName, category, displayName));
    if (QVProfilerGroup* group = FindGroup(groupName, category)) group->RemoveData(displayName);
}

// Reads the values at the time of the call, unlike the console's LogSnapshot, which repeats the
// strings from its last build.
std::string QVProfilerDataManager::GetProfilerSnapshot(bool activeOnly) const {
    const std::optional<double> gpu = GPUMilliseconds();
    std::string text =
        fmt::format("QVProfiler snapshot - frame {}\nFPS:{} | CPU:{:.1f}ms | GPU:{}\n---\n\n", Clock::Frame(),
                    AverageFPS(), CPUMilliseconds(), gpu ? fmt::format("{:.1f}ms", *gpu) : "NA");
    for (const auto& group : m_groupList) {
        // With activeOnly false, hidden groups are listed too, and the prefix below marks them as
        // not active.
        if (!group->IsVisible() && activeOnly) continue;
        text += fmt::format("{}{}\n", group->IsVisible() ? "" : QVProfilerUtils::NotActivePrefix, group->Name);
        group->AppendToString(text, activeOnly);
        text += "---\n\n";
    }
    return text;
}

void QVProfilerDataManager::LogProfilerSnapshot(bool activeOnly) const {
    QVOutput::Log(GetProfilerSnapshot(activeOnly));
}

}
