#pragma once
#include "shell/stacks/DialogRoot.h"

// Asks whether to quit the game. Opens when the player presses the back button and there is no page to return to.
class Dialog_QuitConfirmation : public DialogRoot {
public:
    // Shows this dialog, or the publisher's own exit dialog if there is one.
    static void Display();
    void QuitApp();

    DESCRIBE(Dialog_QuitConfirmation, DialogRoot, QuitApp)
};
