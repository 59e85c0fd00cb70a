#pragma once
#include "shell/stacks/DialogRoot.h"

class DialogPanel;

// Thanks the player for confirming his address, and hands over the newsletter's gift.
class Dialog_EmailRegistrationReward : public DialogRoot {
public:
    void Action_Collect();

private:
    Ref<DialogPanel> m_panel; // authored

    DESCRIBE(Dialog_EmailRegistrationReward, DialogRoot, m_panel, Action_Collect)
};
