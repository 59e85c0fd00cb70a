#include "services/platform/identity/Dialog_AppUpdate.h"
#include "engine/device/Device.h"
#include "services/platform/ServiceSettings.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_AppUpdate);

void Dialog_AppUpdate::Display() { DialogStack::ShowDialog(identifier); }
bool Dialog_AppUpdate::IsShown() { return DialogStack::GetDialogShown() == identifier; }

void Dialog_AppUpdate::UpdateToNewVersion() {
    if (const Result<> opened = Device::OpenAddress(ServiceSettings::storePage()); !opened)
        LogWarning("{}", opened.error());
}
