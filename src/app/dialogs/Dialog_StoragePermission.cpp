#include "app/dialogs/Dialog_StoragePermission.h"
#include "app/stacks/DialogStack.h"
#include "online/platform/NQAndroidPermissionsManager.h"

REGISTER_TYPE(Dialog_StoragePermission);

void Dialog_StoragePermission::Display(bool openAppSettings) {
    if (NotNull()) Instance()->m_openAppSettings = openAppSettings;
    DialogStack::ShowDialog("Storage Permission Dialog");
}

void Dialog_StoragePermission::OpenAppSettings() {
    if (m_openAppSettings) NQAndroidPermissionsManager::OpenPermissions();
    else NQAndroidPermissionsManager::RequestPermission("WRITE_EXTERNAL_STORAGE");
}
