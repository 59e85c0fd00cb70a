#include "services/platform/plugins/RuntimePermissions.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"
#include "services/platform/ServiceCalls.h"
#include "services/platform/ServiceSettings.h"
#include <fmt/ranges.h>

void RuntimePermissions::RequestPermissions(std::span<const int> permissions, bool requestDialogOnDecline) {
    const std::string receiver(Receiver);
    std::vector<std::string> results;
    for (const int permission : permissions)
        results.push_back(
            fmt::format("{}:{}", permission, IsPermissionGranted(permission) ? PERMISSION_GRANTED : PERMISSION_DENIED));
    ServiceCalls::Send(receiver, "PermissionRequestCallbackFromNative", fmt::to_string(fmt::join(results, ",")));

    for (const int permission : permissions) {
        if (IsPermissionGranted(permission)) continue;
        const bool isFirst = Shared<RuntimePermissions>().m_refusedBefore.insert(permission).second;
        if (!requestDialogOnDecline) continue;
        ServiceCalls::Send(
            receiver, isFirst ? "DialogRetryRequestCallbackFromNative" : "DialogAppSettingsRequestCallbackFromNative",
            std::to_string(permission));
    }
}

bool RuntimePermissions::IsPermissionGranted(int permission) {
    return std::ranges::count(ServiceSettings::refusedPermissions(), permission) == 0;
}

void RuntimePermissions::OpenPermissionSettings() {
    ServiceCalls::Record("Permissions.OpenSettings");
    Device::OpenPermissionSettings();
}

void RuntimePermissions::DebugLog(std::string_view text) {
    QVOutput::Log(Shared<RuntimePermissions>().m_isDebugging, text);
}
