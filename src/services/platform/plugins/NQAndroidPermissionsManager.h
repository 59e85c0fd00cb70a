#pragma once
#include "core/systems/MonoSingleton.h"

ENUMERATION(AndroidPermission, NONE = -1, CAMERA = 1, GET_ACCOUNTS, ACCESS_FINE_LOCATION, ACCESS_COARSE_LOCATION,
            RECORD_AUDIO, READ_PHONE_STATE, BODY_SENSORS, READ_EXTERNAL_STORAGE, WRITE_EXTERNAL_STORAGE)

// Asks the player for device permissions, one request at a time. Lives in the global scene.
class NQAndroidPermissionsManager : public MonoSingleton<NQAndroidPermissionsManager> {
public:
    struct PermissionResult {
        bool operator==(const PermissionResult&) const = default;

        AndroidPermission Permission;
        bool IsGranted;
    };
    using ListCallback = Callback<void(std::span<const PermissionResult>)>;

    // If `requestDialogOnDecline` is set and the player refuses the storage permission, a dialog explains why the game
    // needs it.
    void RequestPermission(AndroidPermission permission, Callback<void(bool granted)> callback = {},
                           bool requestDialogOnDecline = false);
    void RequestPermissions(std::vector<AndroidPermission> permissions, ListCallback callback = {},
                            bool requestDialogOnDecline = false);

    static bool IsPermissionGranted(AndroidPermission permission);
    static void OpenPermissions(); // opens the game's page in the device's settings
    static void SetDebugging(bool on);

    // Decodes a list such as "9:0,8:-1". It contains the numbers of permissions, each with 0 (granted) or -1 (refused).
    // Skips malformed entries.
    static std::vector<PermissionResult> DecodeResults(std::string_view text);

protected:
    void OnCreate() override;

private:
    struct PermissionRequest {
        std::vector<AndroidPermission> Permissions;
        ListCallback CallbackForAll;
        Callback<void(bool)> CallbackSimple;
        bool RequestDialogOnDecline = false;
    };

    void Enqueue(PermissionRequest request);
    void SendCurrentRequest() const;

    void PermissionRequestCallbackFromNative(const std::string& result);
    void DialogAppSettingsRequestCallbackFromNative(const std::string& permission);
    void DialogRetryRequestCallbackFromNative(const std::string& permission);

    std::deque<PermissionRequest> m_pendingRequests; // the first request has been sent, the others wait

    DESCRIBE(NQAndroidPermissionsManager, MonoSingleton<NQAndroidPermissionsManager>,
             PermissionRequestCallbackFromNative, DialogAppSettingsRequestCallbackFromNative,
             DialogRetryRequestCallbackFromNative)
};
