#pragma once
#include "shell/stacks/DialogRoot.h"

// Reminds the player to sign in to the game services. Opened by a dialog trigger.
class Dialog_ReminderGPlus : public DialogRoot {
public:
    void Action_SetAttemptLogin() { m_attemptLogin = true; }
    void Action_AttemptAndClose();

private:
    bool m_attemptLogin = false;

    DESCRIBE(Dialog_ReminderGPlus, DialogRoot, m_attemptLogin, Action_SetAttemptLogin, Action_AttemptAndClose)
};
