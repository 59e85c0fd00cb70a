#include "menus/boosters/Dialog_BoosterAnounce.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_BoosterAnounce);

void Dialog_BoosterAnounce::Display() { DialogStack::ShowDialog("Booster Announcement Dialog"); }
