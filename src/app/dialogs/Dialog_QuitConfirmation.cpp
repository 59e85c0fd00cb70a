#include "app/dialogs/Dialog_QuitConfirmation.h"
#include "app/boot/AppFlow.h"
#include "app/stacks/DialogStack.h"
#include "core/routines/QVCoroutine.h"
#include "online/platform/PublisherSdk.h"

REGISTER_TYPE(Dialog_QuitConfirmation);

void Dialog_QuitConfirmation::Display() {
    if (PublisherSdk::HasExitDialog()) QVCoroutine::Start(CallAfter(NextFrame(), &PublisherSdk::ShowExitDialog));
    else DialogStack::ShowDialog("Quit Confirmation Dialog");
}

void Dialog_QuitConfirmation::QuitApp() { AppFlow::QuitApplication(); }
