#include "menus/mainmenu/Dialog_QuitConfirmation.h"
#include "common/Quitting.h"
#include "core/routines/QVCoroutine.h"
#include "services/platform/PublisherSdk.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_QuitConfirmation);

void Dialog_QuitConfirmation::Display() {
    if (PublisherSdk::HasExitDialog()) QVCoroutine::Start(CallAfter(NextFrame(), &PublisherSdk::ShowExitDialog));
    else DialogStack::ShowDialog("Quit Confirmation Dialog");
}

void Dialog_QuitConfirmation::QuitApp() { Quitting::QuitApplication(); }
