/*
 * Asks before the app quits: the publisher's exit dialog comes first if there is one, started a
 * frame later, and the game's own dialog otherwise.
 */
#include "ui/stacks/Dialog_QuitConfirmation.h"
#include "app/flow/AppFlow.h"
#include "core/routines/QVCoroutine.h"
#include "services/publisher/PublisherSdk.h"
#include "ui/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_QuitConfirmation);

void Dialog_QuitConfirmation::Display() {
    if (PublisherSdk::HasExitDialog()) QVCoroutine::Start(CallAfter(NextFrame(), &PublisherSdk::ShowExitDialog));
    else DialogStack::ShowDialog("Quit Confirmation Dialog");
}

void Dialog_QuitConfirmation::QuitApp() { AppFlow::QuitApplication(); }
