#pragma once
#include "shell/stacks/DialogRoot.h"

// For an edition that cannot be played offline: once the network has gone it takes the place of the dialog that is
// open, and all that it offers is to quit. No scene of this game holds it.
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
