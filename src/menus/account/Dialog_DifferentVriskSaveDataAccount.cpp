#include "menus/account/Dialog_DifferentVriskSaveDataAccount.h"
#include "common/Quitting.h"
#include "common/ui/buttons/QVButton.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_DifferentVriskSaveDataAccount);

namespace {

constexpr double delayedUserInputTimeSeconds = 2.5;

}

void Dialog_DifferentVriskSaveDataAccount::Display() {
    DialogStack::ShowDialog("Different Vrisk Savedata Account Dialog");
}

void Dialog_DifferentVriskSaveDataAccount::Action_Quit() { Quitting::QuitApplication(); }

void Dialog_DifferentVriskSaveDataAccount::AfterShow(const std::any&) { StartWhileShown(DelayUserInput()); }

// Disables the quit button for the first seconds. Waits in real time, because game time stands still while a dialog is
// shown during a run.
Routine Dialog_DifferentVriskSaveDataAccount::DelayUserInput() {
    m_quitButton->SetInteractable(false);
    co_await RealSeconds(delayedUserInputTimeSeconds);
    m_quitButton->SetInteractable(true);
}
