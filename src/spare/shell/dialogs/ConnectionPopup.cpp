/*
 * Shows the "No Internet Dialog" when triggered, unless a connection is available at that moment.
 */
#include "spare/shell/dialogs/ConnectionPopup.h"
#include "common/bundles/Internet.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(ConnectionPopup);

void ConnectionPopup::Trigger_ConnectionPopup() {
    if (!Internet::ConnectionAvailable()) DialogStack::ShowDialog("No Internet Dialog");
}
