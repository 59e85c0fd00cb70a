#pragma once
#include "engine/device/Device.h"

// Asks the player for the permissions of the device.
// Stand-in: requests go straight to the device, without a queue or a dialog after a refusal.
class NQAndroidPermissionsManager {
public:
    static void RequestPermission(std::string permission) { engine::Device::AskPermission(std::move(permission)); }
    static void OpenPermissions() { engine::Device::OpenPermissionSettings(); }
};
