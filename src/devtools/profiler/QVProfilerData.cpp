/*
 * Records samples of a performance counter and reduces them to a single value or a text. Recording
 * is controlled through references: each remembers whether it is active, and the data object keeps
 * all references it has handed out, so that it stops only when none of them needs it. Visibility
 * drives this, since showing a reference starts it and hiding it stops it.
 */
#include "devtools/profiler/QVProfilerData.h"
#include "devtools/profiler/QVProfilerUtils.h"
#include "engine/profiling/EngineCounters.h"
#include "engine/text/Strings.h"
#include <numeric>

namespace Quovell {

// A blank display name falls back to StatName. That member is declared first and so is already
// set, whereas the parameter has been moved from. A buffer size of 0 becomes 1.
QVProfilerData::QVProfilerData(Ref<PerformanceCounter> counter, std::string statName, std::string_view displayName,
                               std::uint32_t bufferSize, SampleType sampleType, bool visibleByDefault)
    : StatName(std::move(statName)), DisplayName(IsBlank(displayName) ? StatName : displayName),
      VisibleByDefault(visibleByDefault),
      m_recorder(counter, std::clamp(bufferSize, 1u, QVProfilerUtils::SampleBufferSizeMax)), m_sampleType(sampleType) {}

QVProfilerData::QVProfilerData(const QVProfilerDataDefinition& definition, QVProfilerCategory category)
    : QVProfilerData(
          EngineCounters::Find(QVProfilerCategoryConverter::ToProfilerCategory(category), definition.StatName()),
          definition.StatName(), definition.m_displayName, definition.m_sampleBufferSize, definition.m_sampleType,
          definition.m_isShownByDefault) {}

QVProfilerData::QVProfilerData(Ref<PerformanceCounter> marker, std::string displayName, std::uint32_t bufferSize,
                               SampleType sampleType, bool visibleByDefault)
    : QVProfilerData(marker, displayName, displayName, bufferSize, sampleType, visibleByDefault) {}

std::shared_ptr<QVProfilerDataReference> QVProfilerData::GetReference() {
    return m_referenceList.emplace_back(std::make_shared<QVProfilerDataReference>(*this));
}

void QVProfilerData::Start() {
    m_isActive = true;
    m_recorder.Start();
}

void QVProfilerData::Stop() {
    // The calling reference must already have marked itself inactive, or it would keep the
    // recording alive itself.
    if (std::ranges::any_of(m_referenceList, &QVProfilerDataReference::IsActive)) return;
    m_isActive = false;
    m_recorder.Stop();
    m_recorder.Reset();
}

std::int64_t QVProfilerData::SampleRecorderValue(SampleType sampleType) const {
    const std::span samples = m_recorder.Samples();
    if (samples.empty()) return 0;
    switch (sampleType) {
    case SampleType::Last: return samples.back();
    // The division drops the fraction: 3, 4 and 4 give 11 / 3 = 3. ssize is signed, so a negative
    // sum isn't converted to a large unsigned number.
    case SampleType::Average: return std::reduce(samples.begin(), samples.end()) / std::ssize(samples);
    case SampleType::Min: return std::ranges::min(samples);
    case SampleType::Max: return std::ranges::max(samples);
    }
    throw std::out_of_range("sampleType");
}

std::string QVProfilerData::ToFormattedString(std::optional<SampleType> sampleType) const {
    // Without this check, missing samples would look like a measured 0, because
    // SampleRecorderValue returns 0 for them.
    if (!m_recorder.Valid() || m_recorder.Samples().empty()) return "NA";
    return QVProfilerUtils::Format(SampleRecorderValue(sampleType.value_or(m_sampleType)), m_recorder.Unit());
}

void QVProfilerDataReference::Start() {
    if (m_isActive || !m_isVisible || !m_data) return;
    m_isActive = true;
    m_data->Start();
}

void QVProfilerDataReference::Stop() {
    if (!m_isActive) return;
    // Cleared before the call below, because QVProfilerData::Stop looks at this flag too.
    m_isActive = false;
    if (m_data) m_data->Stop();
}

void QVProfilerDataReference::ToggleVisible(bool visible) {
    // Set before Start, which refuses to start a hidden reference.
    m_isVisible = visible;
    visible ? Start() : Stop();
}

}
