/*
 * Shows the storage permission dialog and handles its button.
 */
#include "services/platform/plugins/Dialog_StoragePermission.h"
#include "services/platform/plugins/NQAndroidPermissionsManager.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_StoragePermission);

void Dialog_StoragePermission::Display(bool openAppSettings) {
    // Kept in the instance because the button calls OpenAppSettings later and without arguments.
    // It is set before the dialog appears, so the button follows the latest choice.
    if (NotNull()) Instance()->m_openAppSettings = openAppSettings;
    DialogStack::ShowDialog("Storage Permission Dialog");
}

void Dialog_StoragePermission::OpenAppSettings() {
    const Ref<NQAndroidPermissionsManager> permissions = NQAndroidPermissionsManager::Instance();
    if (!permissions) return;
    if (m_openAppSettings) permissions->OpenPermissions();
    else permissions->RequestPermission(AndroidPermission::WRITE_EXTERNAL_STORAGE, {}, /*requestDialogOnDecline=*/true);
}
