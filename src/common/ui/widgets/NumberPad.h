#pragma once
#include "core/Engine.h"
#include <limits>

namespace engine {
class InputField;
}

// A keypad for numbers from 1 to 99. Cleared at every activation.
class NumberPad : public Component {
public:
    static constexpr int UNSET = std::numeric_limits<int>::min();

    bool HasValidValue() const { return m_currentValue > 0; }
    int GetCurrentValue() const { return HasValidValue() ? m_currentValue : UNSET; }
    int TypedValue() const { return m_currentValue; } // 0 if nothing is typed
    // Returns the number in a text. Returns nothing if the text is not a number or has more than two characters.
    static std::optional<int> ValidateString(std::string_view text);
    void Clear() { Show(0); }

    void PlayerPressed_ANumber(int digit);
    void PlayerPressed_Clear() { Clear(); }
    void PlayerPressed_OK();

protected:
    void OnEnable() override { Clear(); }

private:
    void Show(int value);

    Ref<InputField> m_displayLabel;
    CallbackList<> m_OnOK;

    int m_currentValue = 0;

    DESCRIBE(NumberPad, Component, m_displayLabel, m_OnOK, HasValidValue, GetCurrentValue, TypedValue,
             PlayerPressed_ANumber, PlayerPressed_Clear, PlayerPressed_OK)
};
