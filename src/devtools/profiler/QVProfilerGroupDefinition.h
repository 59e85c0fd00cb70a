#pragma once
#include "devtools/profiler/QVProfilerMarker.h"

namespace Quovell {

// Selects the value that is shown for the latest samples of a counter.
ENUMERATION(QVProfilerSampleType, Last, Average, Min, Max)

struct QVProfilerDataDefinition {
    std::string StatName() const { return QVProfilerMarkerConverter::GetName(m_marker); }

    QVProfilerMarker m_marker = QVProfilerMarker::None;
    std::string m_displayName; // if empty, the name of the counter is shown
    std::uint32_t m_sampleBufferSize = 0;
    bool m_isShownByDefault = false;
    QVProfilerSampleType m_sampleType = QVProfilerSampleType::Last;

    DESCRIBE(QVProfilerDataDefinition, void, m_marker, m_displayName, m_sampleBufferSize, m_isShownByDefault,
             m_sampleType)
};

struct QVProfilerLayoutDefinition {
    // The formats look like this: "Name: 1", "Name: 1 / 2", or the name and then a line for each value.
    ENUMERATION(LayoutFormat, SingleValue, RelatedValues, ValueGroup)

    std::string m_name;
    LayoutFormat m_format = LayoutFormat::SingleValue;
    std::vector<QVProfilerDataDefinition> m_dataDefinitionList;

    DESCRIBE(QVProfilerLayoutDefinition, void, m_name, m_format, m_dataDefinitionList)
};

// Counters of one category that the profiler shows together.
class QVProfilerGroupDefinition : public Asset {
public:
    std::string m_groupName, m_description;
    QVProfilerCategory m_category = QVProfilerCategory::Memory;
    bool m_shownByDefault = true;
    std::vector<QVProfilerLayoutDefinition> m_dataDefinition;

    DESCRIBE(QVProfilerGroupDefinition, Asset, m_groupName, m_description, m_category, m_shownByDefault,
             m_dataDefinition)
};

}
