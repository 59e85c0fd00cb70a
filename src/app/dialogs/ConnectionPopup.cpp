#include "app/dialogs/ConnectionPopup.h"
#include "app/stacks/DialogStack.h"
#include "common/bundles/Internet.h"

REGISTER_TYPE(ConnectionPopup);

void ConnectionPopup::Trigger_ConnectionPopup() {
    if (!Internet::ConnectionAvailable()) DialogStack::ShowDialog("No Internet Dialog");
}
