#include "meta/progression/rewards/dialogs/Dialog_RateMe.h"
#include "app/stacks/DialogStack.h"
#include "meta/progression/rewards/DialogContent_RateMe.h"

REGISTER_TYPE(Dialog_RateMe);

bool Dialog_RateMe::Display() {
    DialogStack::ShowDialog("Rate Me Dialog");
    return true;
}

void Dialog_RateMe::YesRateMe() { DialogContent_RateMe::Instance()->Trigger_Yes(); }
