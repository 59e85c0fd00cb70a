#include "menus/newsletter/Dialog_EmailRegistrationReward.h"
#include "core/systems/ProcessManager.h"
#include "progress/newsletter/VriskEmailRegistrationPlugin.h"
#include "shell/dialogs/DialogPanel.h"

REGISTER_TYPE(Dialog_EmailRegistrationReward);

void Dialog_EmailRegistrationReward::Action_Collect() {
    m_panel->Dismiss();
    ProcessManager::GetSystem<VriskEmailRegistrationPlugin>()->GiveReward();
}
