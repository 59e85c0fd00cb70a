#include "devtools/profiler/QVProfilerGroup.h"
#include "devtools/profiler/QVProfilerUtils.h"

namespace Quovell {

QVProfilerLayout::QVProfilerLayout(std::string name, LayoutFormat format, References dataList)
    : m_name(std::move(name)), m_format(format), m_dataList(std::move(dataList)) {
    const std::size_t needed = format == LayoutFormat::RelatedValues ? 2 : format == LayoutFormat::SingleValue;
    if (m_dataList.size() < needed)
        throw std::invalid_argument(fmt::format("the layout \"{}\" needs {} counters", m_name, needed));
}

void QVProfilerLayout::Start() {
    for (const auto& reference : m_dataList) reference->Start();
}

void QVProfilerLayout::Stop() {
    for (const auto& reference : m_dataList) reference->Stop();
}

void QVProfilerLayout::AppendFormattedValueToString(std::string& text, bool activeOnly) const {
    const auto value = [&](const auto& reference) {
        return reference->IsVisible() || !activeOnly ? reference->ToFormattedString() : "";
    };
    const auto addLine = [&](std::string_view indent, bool isActive, const std::string& line) {
        if (isActive || !activeOnly)
            text += fmt::format("{}{}{}\n", indent, isActive ? "" : QVProfilerUtils::NotActivePrefix, line);
    };
    switch (m_format) {
    case LayoutFormat::SingleValue: return addLine("", m_dataList[0]->IsActive(), m_name + ": " + value(m_dataList[0]));
    case LayoutFormat::RelatedValues:
        return addLine("", m_dataList[0]->IsActive() && m_dataList[1]->IsActive(),
                       m_name + ": " + value(m_dataList[0]) + " / " + value(m_dataList[1]));
    case LayoutFormat::ValueGroup:
        text += m_name + ":\n";
        for (const auto& reference : m_dataList)
            addLine("   ", reference->IsActive(), reference->DisplayName() + " " + value(reference));
        return;
    }
    throw std::invalid_argument("Unsupported format value. (m_format)");
}

void QVProfilerGroup::AddData(const QVProfilerLayoutDefinition& definition, QVProfilerLayout::References references) {
    m_layoutList.emplace_back(definition.m_name, definition.m_format, std::move(references));
}

void QVProfilerGroup::AddData(std::shared_ptr<QVProfilerDataReference> reference, std::string name) {
    m_layoutList.push_back({std::move(name), QVProfilerLayout::LayoutFormat::SingleValue, {reference}});
    if (m_isActive) reference->Start();
}

void QVProfilerGroup::RemoveData(std::string_view name) {
    for (auto layout = m_layoutList.end(); layout != m_layoutList.begin();) {
        if ((--layout)->Name() != name) continue;
        layout->Stop();
        m_layoutList.erase(layout);
        return;
    }
}

void QVProfilerGroup::StartGroupProfiling() {
    if (!m_isVisible) return;
    m_isActive = true;
    for (QVProfilerLayout& layout : m_layoutList) layout.Start();
}

void QVProfilerGroup::StopGroupProfiling() {
    m_isActive = false;
    for (QVProfilerLayout& layout : m_layoutList) layout.Stop();
}

void QVProfilerGroup::ToggleVisible(bool visible) {
    if (visible == m_isVisible) return;
    m_isVisible = visible;
    visible ? StartGroupProfiling() : StopGroupProfiling();
}

void QVProfilerGroup::AppendToString(std::string& text, bool activeOnly) const {
    if (!m_isVisible && activeOnly) return;
    for (const QVProfilerLayout& layout : m_layoutList) layout.AppendFormattedValueToString(text, activeOnly);
}

}
