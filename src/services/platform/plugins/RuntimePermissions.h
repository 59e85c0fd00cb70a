#pragma once
#include "core/Engine.h"

// Simulates the device's permission system, which identifies permissions by number. Grants all except those in the
// setting "refused-permissions". Answers each request with a message to the NQAndroidPermissionsManager.
class RuntimePermissions {
public:
    static constexpr std::string_view Receiver = "NQAndroidPermissionsManager";
    static constexpr int PERMISSION_GRANTED = 0, PERMISSION_DENIED = -1;

    // If `requestDialogOnDecline` is set, the game gets a message about each refusal, and can explain why it needs the
    // permission.
    static void RequestPermissions(std::span<const int> permissions, bool requestDialogOnDecline);
    static bool IsPermissionGranted(int permission);
    static void OpenPermissionSettings();

    static void SetDebugging(bool on) { Shared<RuntimePermissions>().m_isDebugging = on; }
    static void DebugLog(std::string_view text);

private:
    std::set<int> m_refusedBefore;
    bool m_isDebugging = true;
};
