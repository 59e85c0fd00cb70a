#pragma once
#include "devtools/profiler/QVProfilerData.h"

namespace Quovell {

// Formats one or more counters as a text that starts with a name, such as "Name: 1 / 2".
class QVProfilerLayout {
public:
    using LayoutFormat = QVProfilerLayoutDefinition::LayoutFormat;
    using References = std::vector<std::shared_ptr<QVProfilerDataReference>>;

    // Throws if `dataList` has fewer entries than the format needs.
    QVProfilerLayout(std::string name, LayoutFormat format, References dataList);

    const std::string& Name() const { return m_name; }
    const References& DataList() const { return m_dataList; }
    void Start();
    void Stop();
    void AppendFormattedValueToString(std::string& text, bool activeOnly) const;

private:
    std::string m_name;
    LayoutFormat m_format;
    References m_dataList;
};

// A group of performance counters that are measured and shown together. Owned by the QVProfilerDataManager.
class QVProfilerGroup : public Tracked {
public:
    QVProfilerGroup(std::string name, QVProfilerCategory category, bool visibleByDefault)
        : Name(std::move(name)), Category(category), m_isVisible(visibleByDefault) {}

    std::span<const QVProfilerLayout> LayoutList() const { return m_layoutList; }
    void AddData(const QVProfilerLayoutDefinition& definition, QVProfilerLayout::References references);
    void AddData(std::shared_ptr<QVProfilerDataReference> reference, std::string name);
    // If several layouts have this name, removes the one that was added most recently.
    void RemoveData(std::string_view name);

    bool IsActive() const { return m_isActive; }
    bool IsVisible() const { return m_isVisible; }
    void StartGroupProfiling(); // does nothing if IsVisible() is false
    void StopGroupProfiling();
    void ToggleVisible(bool visible); // also starts or stops measuring the group's performance counters
    void AppendToString(std::string& text, bool activeOnly) const;

    const std::string Name;
    const QVProfilerCategory Category;

private:
    bool m_isVisible, m_isActive = false;
    std::vector<QVProfilerLayout> m_layoutList;
};

}
