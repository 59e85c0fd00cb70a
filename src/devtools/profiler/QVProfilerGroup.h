#pragma once
#include "devtools/profiler/QVProfilerData.h"

namespace Quovell {

// Writes one or more counters under a name.
class QVProfilerLayout {
public:
    using LayoutFormat = QVProfilerLayoutDefinition::LayoutFormat;
    using References = std::vector<std::shared_ptr<QVProfilerDataReference>>;

    // Throws if there are fewer references than the format shows.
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

// Layouts that are shown and recorded together. The data manager owns it.
class QVProfilerGroup : public Tracked {
public:
    QVProfilerGroup(std::string name, QVProfilerCategory category, bool visibleByDefault)
        : Name(std::move(name)), Category(category), m_isVisible(visibleByDefault) {}

    std::span<const QVProfilerLayout> LayoutList() const { return m_layoutList; }
    void AddData(const QVProfilerLayoutDefinition& definition, QVProfilerLayout::References references);
    void AddData(std::shared_ptr<QVProfilerDataReference> reference, std::string name);
    void RemoveData(std::string_view name); // the last layout of that name

    bool IsActive() const { return m_isActive; }
    bool IsVisible() const { return m_isVisible; }
    void StartGroupProfiling(); // only if it is visible
    void StopGroupProfiling();
    void ToggleVisible(bool visible); // a change starts or stops it
    void AppendToString(std::string& text, bool activeOnly) const;

    const std::string Name;
    const QVProfilerCategory Category;

private:
    bool m_isVisible, m_isActive = false;
    std::vector<QVProfilerLayout> m_layoutList;
};

}
