#include "devtools/log/DebugMenuConditionalLoggerList.h"
#include "core/logging/ConditionalOutput.h"
#include "devtools/log/DebugMenuConditionalLoggerListElement.h"

REGISTER_TYPE(DebugMenuConditionalLoggerList);

void DebugMenuConditionalLoggerList::OnCreate() {
    m_listElementTemplate->GetObject().SetActive(false);
    std::vector<std::string> categories;
    for (const auto& [category, isOn] : ConditionalOutput::ConditionalLoggerLookup()) categories.push_back(category);
    std::ranges::stable_sort(categories, {}, &DebugMenuConditionalLoggerListElement::ShortName);

    for (const std::string& category : categories) {
        auto& element = CopyOf(*m_listElementTemplate, m_content);
        element.Initialise(category);
        element.GetObject().SetActive(true);
        element.GetObject().SetName(category);
        m_listElements[category] = element;
    }
}

void DebugMenuConditionalLoggerList::SwitchAll(bool on) {
    for (const auto& [category, element] : m_listElements) ConditionalOutput::ToggleLog(category, on);
}
