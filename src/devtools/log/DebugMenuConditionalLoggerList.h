#pragma once
#include "core/Engine.h"

class DebugMenuConditionalLoggerListElement;

// Lists the categories of the log by their short names, each with a switch.
class DebugMenuConditionalLoggerList : public Component {
public:
    void Action_EnableAll() { SwitchAll(true); }
    void Action_DisableAll() { SwitchAll(false); }

protected:
    void OnCreate() override;

private:
    void SwitchAll(bool on);

    // Authored
    Ref<Object> m_content;
    Ref<DebugMenuConditionalLoggerListElement> m_listElementTemplate;

    std::map<std::string, Ref<DebugMenuConditionalLoggerListElement>> m_listElements; // by the category's full name

    DESCRIBE(DebugMenuConditionalLoggerList, Component, m_content, m_listElementTemplate, Action_EnableAll,
             Action_DisableAll)
};
