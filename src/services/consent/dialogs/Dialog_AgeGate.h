#pragma once
#include "core/systems/MonoSingleton.h"

class DialogRoot;
class NumberPad;

// Asks the player's age, on a number pad. It sits beside the root of its dialog.
class Dialog_AgeGate : public MonoSingleton<Dialog_AgeGate> {
public:
    static constexpr std::string_view Identifier = "Age Gate Dialog";

    // Only the options page lets the player leave without an answer.
    static void Display(bool allowAndroidBackButton);
    static bool IsOnDialogStack();

    void AgeKeypad_ContinuePressed();

private:
    void DialogPopped();

    // Authored
    Ref<NumberPad> m_numpadEntry;
    Ref<DialogRoot> m_ourRoot;
    CallbackList<> m_onAnswered; // takes the dialog away

    bool m_isOptionsScreenAgeGate = false;

    DESCRIBE(Dialog_AgeGate, MonoSingleton<Dialog_AgeGate>, m_numpadEntry, m_ourRoot, m_onAnswered,
             m_isOptionsScreenAgeGate, AgeKeypad_ContinuePressed, DialogPopped)
};
