/*
 * Builds a number digit by digit in m_currentValue and shows it, with 0 standing for no input.
 */
#include "common/ui/widgets/NumberPad.h"
#include "engine/text/Numbers.h"
#include "engine/ui/pointers/InputField.h"

REGISTER_TYPE(NumberPad);

std::optional<int> NumberPad::ValidateString(std::string_view text) {
    return text.size() <= 2 ? ParseNumber<int>(text) : std::nullopt;
}

void NumberPad::PlayerPressed_ANumber(int digit) {
    // Accepting a digit only below 10 limits the value to 99: 4 and 2 give 42, and a third digit
    // is ignored.
    if (m_currentValue < 10 && digit >= 0 && digit <= 9) Show(m_currentValue * 10 + digit);
}

void NumberPad::PlayerPressed_OK() {
    if (HasValidValue()) m_OnOK();
}

void NumberPad::Show(int value) {
    m_currentValue = value;
    if (m_displayLabel) m_displayLabel->SetText(HasValidValue() ? std::to_string(value) : "");
}
