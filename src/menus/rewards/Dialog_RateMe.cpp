#include "menus/rewards/Dialog_RateMe.h"
#include "menus/rewards/DialogContent_RateMe.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_RateMe);

bool Dialog_RateMe::Display() {
    DialogStack::ShowDialog("Rate Me Dialog");
    return true;
}

void Dialog_RateMe::YesRateMe() { DialogContent_RateMe::Instance()->Trigger_Yes(); }
