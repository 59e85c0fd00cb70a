#pragma once
#include "devtools/profiler/QVProfilerGroupDefinition.h"

namespace Quovell {

class QVProfilerDataReference;

// Records one counter as long as any of its references is active. The data manager owns it.
class QVProfilerData : public Tracked {
public:
    using SampleType = QVProfilerSampleType;

    QVProfilerData(const QVProfilerDataDefinition& definition, QVProfilerCategory category);
    // For a counter that the program has made.
    QVProfilerData(Ref<PerformanceCounter> marker, std::string displayName, std::uint32_t bufferSize,
                   SampleType sampleType, bool visibleByDefault);

    std::shared_ptr<QVProfilerDataReference> GetReference();
    bool IsActive() const { return m_isActive; }
    void Start();
    void Stop(); // and forgets the samples, unless a reference is still active

    // All are 0 without samples.
    std::int64_t GetLastValue() const { return SampleRecorderValue(SampleType::Last); }
    std::int64_t GetAverageValue() const { return SampleRecorderValue(SampleType::Average); }
    std::int64_t GetMinValue() const { return SampleRecorderValue(SampleType::Min); }
    std::int64_t GetMaxValue() const { return SampleRecorderValue(SampleType::Max); }
    std::string ToFormattedString(std::optional<SampleType> sampleType = {}) const; // in its unit; "NA" without samples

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

// One view's hold on a data item, which may have gone.
class QVProfilerDataReference {
public:
    explicit QVProfilerDataReference(QVProfilerData& data)
        : m_data(data), m_isActive(data.IsActive()), m_isVisible(data.VisibleByDefault) {}

    bool IsActive() const { return m_isActive; }
    bool IsVisible() const { return m_isVisible; }
    void Start(); // only if it is visible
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
