#pragma once
#include "core/Engine.h"

// The device's side of the permissions, which it knows by number. It grants all but those that ServiceSettings name,
// and answers each request with a message to the NQAndroidPermissionsManager. One for the world.
class RuntimePermissions {
public:
    static constexpr std::string_view Receiver = "NQAndroidPermissionsManager";
    static constexpr int PERMISSION_GRANTED = 0, PERMISSION_DENIED = -1;

    // With the flag a refusal also asks the game to explain itself: the first time so that it may ask again, and from
    // then on so that it leads to the settings.
    static void RequestPermissions(std::span<const int> permissions, bool requestDialogOnDecline);
    static bool IsPermissionGranted(int permission);
    static void OpenPermissionSettings();

    static void SetDebugging(bool on) { Shared<RuntimePermissions>().m_isDebugging = on; }
    static void DebugLog(std::string_view text);

private:
    std::set<int> m_refusedBefore;
    bool m_isDebugging = true;
};
