#pragma once
#include "core/systems/MonoSingleton.h"

class DialogRoot;
class NumberPad;

// Asks for the player's age, with a number pad. Sits on the same object as its DialogRoot.
class Dialog_AgeGate : public MonoSingleton<Dialog_AgeGate> {
public:
    static constexpr std::string_view Identifier = "Age Gate Dialog";

    // Asks for the player's age. Pass true only from the options page: the player can then close the dialog without
    // entering an age.
    static void Display(bool allowAndroidBackButton);
    static bool IsOnDialogStack();

    void AgeKeypad_ContinuePressed();

private:
    void DialogPopped();

    Ref<NumberPad> m_numpadEntry;
    Ref<DialogRoot> m_ourRoot;
    // Called when the player has entered an age; one of the callbacks must close the dialog.
    CallbackList<> m_onAnswered;

    bool m_isOptionsScreenAgeGate = false;

    DESCRIBE(Dialog_AgeGate, MonoSingleton<Dialog_AgeGate>, m_numpadEntry, m_ourRoot, m_onAnswered,
             m_isOptionsScreenAgeGate, AgeKeypad_ContinuePressed, DialogPopped)
};
