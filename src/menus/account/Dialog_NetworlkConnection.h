#pragma once
#include "shell/stacks/DialogRoot.h"

// Replaces the current dialog as soon as the device has no network, but only once. The player can then only quit.
class Dialog_NetworlkConnection : public DialogRoot {
public:
    bool CanShow() override;

protected:
    void OnStart() override;

private:
    Routine ShowOnceOffline();

    DESCRIBE(Dialog_NetworlkConnection, DialogRoot)
};

class DialogContent_NetworlkConnection : public Component {
public:
    void ExitApp();

    DESCRIBE(DialogContent_NetworlkConnection, Component, ExitApp)
};
