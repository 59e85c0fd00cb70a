#pragma once
#include "core/Engine.h"

// The switch of one log category in the DebugMenuConditionalLoggerList. Stays up to date if other code switches the
// category on or off.
class DebugMenuConditionalLoggerListElement : public Component {
public:
    static std::string_view ShortName(std::string_view category) {
        return category.substr(category.find_last_of(".+") + 1);
    }

    void Initialise(std::string category);
    void Refresh();
    void Action_Select(); // switches the category on or off

private:
    Colour NameColour() const { return m_isOn ? m_enabledColour : m_disabledColour; }

    Colour m_enabledColour = Colours::white, m_disabledColour = Colours::grey;

    std::string m_loggerType, m_name;
    bool m_isOn = false;

    DESCRIBE(DebugMenuConditionalLoggerListElement, Component, m_enabledColour, m_disabledColour, m_name, m_isOn,
             NameColour, Action_Select)
};
