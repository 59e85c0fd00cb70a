#pragma once
#include "shell/stacks/DialogRoot.h"

// Shown when the player presses play with a locked character. Asks whether to buy that character.
class Dialog_CharacterConfirmation : public DialogRoot {
public:
    static void Display();
    void Trigger_AcceptPurchase();

    DESCRIBE(Dialog_CharacterConfirmation, DialogRoot, Trigger_AcceptPurchase)
};
