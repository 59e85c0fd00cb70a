#pragma once
#include "devtools/profiler/QVProfilerGroupDefinition.h"

namespace Quovell {

class QVProfilerDataReference;

// Records the values of a performance counter. Call Start on a QVProfilerDataReference to begin recording. Owned by the
// QVProfilerDataManager.
class QVProfilerData : public Tracked {
public:
    using SampleType = QVProfilerSampleType;

    QVProfilerData(const QVProfilerDataDefinition& definition, QVProfilerCategory category);
    // Records a counter that the game's code has created, not one of the engine's own counters.
    QVProfilerData(Ref<PerformanceCounter> marker, std::string displayName, std::uint32_t bufferSize,
                   SampleType sampleType, bool visibleByDefault);

    std::shared_ptr<QVProfilerDataReference> GetReference();
    bool IsActive() const { return m_isActive; }
    void Start();
    // Called when a QVProfilerDataReference to this object stops. Ends the recording and deletes the samples, unless
    // another reference is still active.
    void Stop();

    // Returns 0 if there are no samples.
    std::int64_t GetLastValue() const { return SampleRecorderValue(SampleType::Last); }
    std::int64_t GetAverageValue() const { return SampleRecorderValue(SampleType::Average); }
    std::int64_t GetMinValue() const { return SampleRecorderValue(SampleType::Min); }
    std::int64_t GetMaxValue() const { return SampleRecorderValue(SampleType::Max); }
    // Returns a text such as "16.7 ms", or "NA" without samples.
    std::string ToFormattedString(std::optional<SampleType> sampleType = {}) const;

    const std::string StatName, DisplayName;
    const bool VisibleByDefault;

private:
    QVProfilerData(Ref<PerformanceCounter> counter, std::string statName, std::string_view displayName,
                   std::uint32_t bufferSize, SampleType sampleType, bool visibleByDefault);
    std::int64_t SampleRecorderValue(SampleType sampleType) const;

    CounterRecorder m_recorder;
    SampleType m_sampleType;
    bool m_isActive = false;
    std::vector<std::shared_ptr<QVProfilerDataReference>> m_referenceList;
};

// A handle for starting and stopping a QVProfilerData, which records values while at least one of its handles is
// active.
class QVProfilerDataReference {
public:
    explicit QVProfilerDataReference(QVProfilerData& data)
        : m_data(data), m_isActive(data.IsActive()), m_isVisible(data.VisibleByDefault) {}

    bool IsActive() const { return m_isActive; }
    bool IsVisible() const { return m_isVisible; }
    void Start(); // does nothing if the counter is hidden
    void Stop();
    void ToggleVisible(bool visible);

    std::string StatName() const { return m_data ? m_data->StatName : "Disposed"; }
    std::string DisplayName() const { return m_data ? m_data->DisplayName : "Disposed"; }
    std::string ToFormattedString() const { return m_data ? m_data->ToFormattedString() : "0"; }
    std::int64_t LastValue() const { return m_data ? m_data->GetLastValue() : 0; }
    std::int64_t AverageValue() const { return m_data ? m_data->GetAverageValue() : 0; }
    std::int64_t MinValue() const { return m_data ? m_data->GetMinValue() : 0; }
    std::int64_t MaxValue() const { return m_data ? m_data->GetMaxValue() : 0; }

private:
    Ref<QVProfilerData> m_data;
    bool m_isActive, m_isVisible;
};

}
