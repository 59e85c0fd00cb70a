#pragma once
#include "shell/stacks/DialogRoot.h"

// Tells the player that there are boosters. It is all content.
class Dialog_BoosterAnounce : public DialogRoot {
public:
    static void Display();

    DESCRIBE(Dialog_BoosterAnounce, DialogRoot)
};
