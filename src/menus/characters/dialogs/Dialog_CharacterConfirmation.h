#pragma once
#include "shell/stacks/DialogRoot.h"

// Asks whether the player wants to buy the locked character with whom he has pressed play.
class Dialog_CharacterConfirmation : public DialogRoot {
public:
    static void Display();
    void Trigger_AcceptPurchase();

    DESCRIBE(Dialog_CharacterConfirmation, DialogRoot, Trigger_AcceptPurchase)
};
