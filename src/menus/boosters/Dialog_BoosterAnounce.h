#pragma once
#include "shell/stacks/DialogRoot.h"

// Explains to the player that boosters can be taken into a run.
class Dialog_BoosterAnounce : public DialogRoot {
public:
    static void Display();

    DESCRIBE(Dialog_BoosterAnounce, DialogRoot)
};
