/*
 * Looks up the text colour and icon of a severity in arrays that are indexed by its number, so
 * both arrays must follow the numeric order of Severity.
 */
#include "core/logging/console/QVLogConsoleScriptableObject.h"

namespace Quovell {

REGISTER_TYPE(QVLogConsoleScriptableObject);

Colour QVLogConsoleScriptableObject::TextColour(Severity severity) const {
    return std::array{m_errorTextColour, m_assertTextColour, m_warningTextColour, m_infoTextColour,
                      m_exceptionTextColour}[int(severity)];
}

Ref<Sprite> QVLogConsoleScriptableObject::Icon(Severity severity) const {
    return std::array{m_errorIcon, m_assertIcon, m_warningIcon, m_infoIcon, m_exceptionIcon}[int(severity)];
}

}
