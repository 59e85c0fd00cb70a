#include "menus/triggers/DialogTriggers.h"
#include "menus/boosters/MenuBoosters.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(DialogTriggers);

void DialogTriggers::Trigger_HideDialog() { DialogStack::HideDialog(); }

// Called when a dialog opens, and again when it closes. Fills the booster slots only when the dialog closes.
void DialogTriggers::Trigger_FillBoosters() {
    m_finishedOpening = !m_finishedOpening;
    if (!m_finishedOpening) MenuBoosters::RequestFillBoosters();
}
