#pragma once
#include "core/systems/MonoSingleton.h"

// Explains why the game wants to write to the storage, and asks again. It sits beside the root of its dialog.
class Dialog_StoragePermission : public MonoSingleton<Dialog_StoragePermission> {
public:
    // Once the system will not ask any more, the button leads to its settings.
    static void Display(bool openAppSettings);
    void OpenAppSettings();

private:
    bool m_openAppSettings = false;

    DESCRIBE(Dialog_StoragePermission, MonoSingleton<Dialog_StoragePermission>, OpenAppSettings)
};
