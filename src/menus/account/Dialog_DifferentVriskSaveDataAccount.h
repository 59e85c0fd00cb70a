#pragma once
#include "shell/stacks/DialogRoot.h"

class QVButton;

// Says that the server holds the game of another account. Its button waits a moment, so that it is not hit unread.
class Dialog_DifferentVriskSaveDataAccount : public DialogRoot {
public:
    static void Display();
    void Action_Quit();

protected:
    void AfterShow(const std::any& parameters) override;

private:
    Routine DelayUserInput();

    Ref<QVButton> m_quitButton; // authored

    DESCRIBE(Dialog_DifferentVriskSaveDataAccount, DialogRoot, m_quitButton, Action_Quit)
};
