/*
 * Opens the dialog about the missing connection, and does nothing while one is available.
 */
#include "ui/stacks/ConnectionPopup.h"
#include "app/bundles/Internet.h"
#include "ui/stacks/DialogStack.h"

REGISTER_TYPE(ConnectionPopup);

void ConnectionPopup::Trigger_ConnectionPopup() {
    if (!Internet::ConnectionAvailable()) DialogStack::ShowDialog("No Internet Dialog");
}
