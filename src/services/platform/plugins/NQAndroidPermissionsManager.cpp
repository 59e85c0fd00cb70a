/*
 * Asks the device for permissions, one request at a time. Enqueue adds each request to
 * m_pendingRequests, and the front request stays there until its answer arrives.
 * PermissionRequestCallbackFromNative decodes that answer, removes the request, sends the next one
 * and then runs the callbacks. Two further callbacks from the native side ask for an explanation,
 * which leads to a dialog only for the storage permission.
 */
#include "services/platform/plugins/NQAndroidPermissionsManager.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "services/platform/plugins/Dialog_StoragePermission.h"
#include "services/platform/plugins/RuntimePermissions.h"

REGISTER_TYPE(NQAndroidPermissionsManager);

namespace {

template <class... Values> void DebugLog(fmt::format_string<Values...> format, Values&&... values) {
    RuntimePermissions::DebugLog("(Vessa) " + fmt::format(format, std::forward<Values>(values)...));
}

void ExplainPermission(std::string_view permission, bool openAppSettings) {
    DebugLog("Recieved Dialog Request: {}", permission);
    // The permission arrives as a number in text form. Other text gives an empty optional, which
    // equals no number, so no dialog appears.
    if (ParseNumber<int>(permission) == int(AndroidPermission::WRITE_EXTERNAL_STORAGE))
        Dialog_StoragePermission::Display(openAppSettings);
}

}

void NQAndroidPermissionsManager::OnCreate() {
    MonoSingleton::OnCreate();
    // A duplicate that is not the singleton's instance must not take the receiver's name.
    if (!IsInstance()) return;
    GetObject().SetName(std::string(RuntimePermissions::Receiver));
    DebugLog("Permissions Manager is initialised");
}

bool NQAndroidPermissionsManager::IsPermissionGranted(AndroidPermission permission) {
    return RuntimePermissions::IsPermissionGranted(int(permission));
}

void NQAndroidPermissionsManager::OpenPermissions() { RuntimePermissions::OpenPermissionSettings(); }

void NQAndroidPermissionsManager::SetDebugging(bool on) { RuntimePermissions::SetDebugging(on); }

void NQAndroidPermissionsManager::RequestPermission(AndroidPermission permission, Callback<void(bool)> callback,
                                                    bool requestDialogOnDecline) {
    // Sets only the callback for a single result. RequestPermissions sets only the one for the
    // whole list.
    Enqueue({{permission}, {}, callback, requestDialogOnDecline});
}

void NQAndroidPermissionsManager::RequestPermissions(std::vector<AndroidPermission> permissions, ListCallback callback,
                                                     bool requestDialogOnDecline) {
    Enqueue({std::move(permissions), callback, {}, requestDialogOnDecline});
}

void NQAndroidPermissionsManager::Enqueue(PermissionRequest request) {
    m_pendingRequests.push_back(std::move(request));
    // A size of 1 means that no other request is waiting for an answer. Otherwise, the request is
    // sent once those before it have been answered.
    if (m_pendingRequests.size() == 1) SendCurrentRequest();
    else DebugLog("Already requesting a permission. Adding a new request to the queue.");
}

void NQAndroidPermissionsManager::SendCurrentRequest() const {
    DebugLog("Making a new permission request.");
    std::vector<int> numbers;
    for (const AndroidPermission permission : m_pendingRequests.front().Permissions) numbers.push_back(int(permission));
    RuntimePermissions::RequestPermissions(numbers, m_pendingRequests.front().RequestDialogOnDecline);
}

// Reads pairs of permission and code, separated by commas. Pieces in another form are skipped:
// "5:0,x:0,7" gives one result, for permission 5. The list can thus be shorter than the request,
// or empty.
std::vector<NQAndroidPermissionsManager::PermissionResult>
NQAndroidPermissionsManager::DecodeResults(std::string_view text) {
    DebugLog("Decoding a received result: {}", text);
    std::vector<PermissionResult> results;
    for (const std::string& piece : Split(text, ',')) {
        const std::vector<std::string> parts = Split(piece, ':');
        if (parts.size() != 2) continue;
        const std::optional<int> permission = ParseNumber<int>(parts[0]), code = ParseNumber<int>(parts[1]);
        if (!permission || !code) continue;
        const bool granted = code == RuntimePermissions::PERMISSION_GRANTED;
        results.push_back({AndroidPermission(*permission), granted});
        DebugLog("Decoded permission: {} = {}", engine::ToText(results.back().Permission),
                 granted ? "Granted" : "Denied");
    }
    return results;
}

void NQAndroidPermissionsManager::PermissionRequestCallbackFromNative(const std::string& result) {
    // Without a pending request, there is no front element to read.
    if (m_pendingRequests.empty()) return;
    const std::vector<PermissionResult> results = DecodeResults(result);
    for (const auto& [permission, granted] : results)
        DebugLog("Permission: {} = {}", engine::ToText(permission), engine::ToText(granted));

    // A copy, because pop_front destroys the original before the callbacks run.
    const PermissionRequest answered = m_pendingRequests.front();
    m_pendingRequests.pop_front();
    // Must come before the callbacks. If a callback added a request to the empty queue first,
    // Enqueue would send it and this line would send it again.
    if (!m_pendingRequests.empty()) SendCurrentRequest();
    // A single result goes to both callbacks. If nothing could be decoded, neither runs, but the
    // request has still left the queue.
    if (results.size() == 1) answered.CallbackSimple(results[0].IsGranted);
    if (!results.empty()) answered.CallbackForAll(results);
}

void NQAndroidPermissionsManager::DialogAppSettingsRequestCallbackFromNative(const std::string& permission) {
    ExplainPermission(permission, /*openAppSettings=*/true);
}

void NQAndroidPermissionsManager::DialogRetryRequestCallbackFromNative(const std::string& permission) {
    // With false, the dialog's button requests the permission again instead of opening the
    // settings.
    ExplainPermission(permission, /*openAppSettings=*/false);
}
