#pragma once
#include "core/Engine.h"

class DebugMenuConditionalLoggerListElement;

// Lists all log categories, each with a switch.
class DebugMenuConditionalLoggerList : public Component {
public:
    void Action_EnableAll() { SwitchAll(true); }
    void Action_DisableAll() { SwitchAll(false); }

protected:
    void OnCreate() override;

private:
    void SwitchAll(bool on);

    // Set in the content files
    Ref<Object> m_content;
    Ref<DebugMenuConditionalLoggerListElement> m_listElementTemplate;

    // One list element for each log category. The key is the full name of the log category.
    std::map<std::string, Ref<DebugMenuConditionalLoggerListElement>> m_listElements;

    DESCRIBE(DebugMenuConditionalLoggerList, Component, m_content, m_listElementTemplate, Action_EnableAll,
             Action_DisableAll)
};
