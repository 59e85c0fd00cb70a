#pragma once
#include "core/Engine.h"

// One category in the DebugMenuConditionalLoggerList. It follows whoever switches that.
class DebugMenuConditionalLoggerListElement : public Component {
public:
    static std::string_view ShortName(std::string_view category) { return category.substr(category.rfind('.') + 1); }

    void Initialise(std::string category);
    void Refresh();
    void Action_Select(); // flips it

private:
    Colour NameColour() const { return m_isOn ? m_enabledColour : m_disabledColour; }

    Colour m_enabledColour = Colours::white, m_disabledColour = Colours::grey; // authored

    std::string m_loggerType, m_name;
    bool m_isOn = false;

    DESCRIBE(DebugMenuConditionalLoggerListElement, Component, m_enabledColour, m_disabledColour, m_name, m_isOn,
             NameColour, Action_Select)
};
