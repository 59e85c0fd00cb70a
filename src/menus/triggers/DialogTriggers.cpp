#include "menus/triggers/DialogTriggers.h"

#include "menus/boosters/MenuBoosters.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(DialogTriggers);

void DialogTriggers::Trigger_HideDialog() { DialogStack::HideDialog(); }

// A dialog calls this when it has opened and when it has closed; the slots are filled after the closing.
void DialogTriggers::Trigger_FillBoosters() {
    m_finishedOpening = !m_finishedOpening;
    if (!m_finishedOpening) MenuBoosters::RequestFillBoosters();
}
