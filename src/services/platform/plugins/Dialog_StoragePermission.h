#pragma once
#include "core/systems/MonoSingleton.h"

// Explains why the game needs the storage permission, and asks for it again. Sits on the same object as its DialogRoot.
class Dialog_StoragePermission : public MonoSingleton<Dialog_StoragePermission> {
public:
    // Shows the dialog about the storage permission. The dialog's button asks for the permission again, or opens the
    // device's settings if `openAppSettings` is true.
    static void Display(bool openAppSettings);
    void OpenAppSettings();

private:
    bool m_openAppSettings = false;

    DESCRIBE(Dialog_StoragePermission, MonoSingleton<Dialog_StoragePermission>, OpenAppSettings)
};
