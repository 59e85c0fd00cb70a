#pragma once
#include "shell/stacks/DialogRoot.h"

// For an edition of the game that can't be played offline: when the network is lost, the player can only quit. No scene
// of this game uses this dialog.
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
