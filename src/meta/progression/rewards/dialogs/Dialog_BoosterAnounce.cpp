#include "meta/progression/rewards/dialogs/Dialog_BoosterAnounce.h"
#include "app/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_BoosterAnounce);

void Dialog_BoosterAnounce::Display() { DialogStack::ShowDialog("Booster Announcement Dialog"); }
