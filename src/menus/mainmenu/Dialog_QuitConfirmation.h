#pragma once
#include "shell/stacks/DialogRoot.h"

// Asks whether to quit the game, when the player goes back from the last page.
class Dialog_QuitConfirmation : public DialogRoot {
public:
    // The publisher's own dialog takes its place, where there is one.
    static void Display();
    void QuitApp();

    DESCRIBE(Dialog_QuitConfirmation, DialogRoot, QuitApp)
};
