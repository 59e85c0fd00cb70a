#include "devtools/log/DebugMenuConditionalLoggerListElement.h"
#include "core/logging/ConditionalOutput.h"

REGISTER_TYPE(DebugMenuConditionalLoggerListElement);

void DebugMenuConditionalLoggerListElement::Initialise(std::string category) {
    m_loggerType = std::move(category);
    m_name = ShortName(m_loggerType);
    ConditionalOutput::OnConditionalLoggerToggled() += Bind<&DebugMenuConditionalLoggerListElement::Refresh>(this);
    Refresh();
}

void DebugMenuConditionalLoggerListElement::Refresh() {
    m_isOn = ConditionalOutput::ConditionalLoggerLookup().at(m_loggerType);
}

void DebugMenuConditionalLoggerListElement::Action_Select() { ConditionalOutput::ToggleLog(m_loggerType); }
