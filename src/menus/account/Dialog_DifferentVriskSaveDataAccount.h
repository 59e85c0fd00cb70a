#pragma once
#include "shell/stacks/DialogRoot.h"

class QVButton;

// Tells the player that the server holds the save of another account. The quit button is disabled at first, so that the
// player reads the text.
class Dialog_DifferentVriskSaveDataAccount : public DialogRoot {
public:
    static void Display();
    void Action_Quit();

protected:
    void AfterShow(const std::any& parameters) override;

private:
    Routine DelayUserInput();

    Ref<QVButton> m_quitButton;

    DESCRIBE(Dialog_DifferentVriskSaveDataAccount, DialogRoot, m_quitButton, Action_Quit)
};
