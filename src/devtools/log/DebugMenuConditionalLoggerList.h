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

    Ref<Object> m_content;
    Ref<DebugMenuConditionalLoggerListElement> m_listElementTemplate;

    // The keys are the full names of the log categories.
    std::map<std::string, Ref<DebugMenuConditionalLoggerListElement>> m_listElements;

    DESCRIBE(DebugMenuConditionalLoggerList, Component, m_content, m_listElementTemplate, Action_EnableAll,
             Action_DisableAll)
};
