#pragma once
#include "shell/stacks/DialogRoot.h"

class DialogPanel;

// Thanks the player for confirming the mail address, and gives the reward for the newsletter.
class Dialog_EmailRegistrationReward : public DialogRoot {
public:
    void Action_Collect();

private:
    Ref<DialogPanel> m_panel;

    DESCRIBE(Dialog_EmailRegistrationReward, DialogRoot, m_panel, Action_Collect)
};
