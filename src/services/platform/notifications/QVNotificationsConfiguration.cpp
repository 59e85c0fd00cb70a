/*
 * Connects the notification settings of each platform with its push service asset, and checks the
 * file paths in the Android settings.
 */
#include "services/platform/notifications/QVNotificationsConfiguration.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"

REGISTER_TYPE(PlatformNotificationsConfiguration);
REGISTER_TYPE(AndroidPlatformNotificationsConfiguration);
REGISTER_TYPE(IOSPlatformNotificationsConfiguration);
REGISTER_TYPE(QVNotificationsConfiguration);

std::optional<PushNotificationServiceType>
PlatformNotificationsConfiguration::TryGetPushNotificationServiceType() const {
    // The service is not stored separately but asked from the asset, so the two cannot disagree.
    // Without an asset, the result is empty.
    if (!m_pushNotificationServiceAsset) return {};
    return m_pushNotificationServiceAsset->PushNotificationService();
}

auto AndroidPlatformNotificationsConfiguration::PushNotificationServiceAssetMap() const -> AssetMap {
    // APNS has no entry here. Looking it up with [] yields a null type, so
    // GetPushNotificationServiceAsset returns null for it.
    return {{PushNotificationServiceType::Firebase, &AndroidFirebasePushNotificationServiceAsset::s_type}};
}

auto IOSPlatformNotificationsConfiguration::PushNotificationServiceAssetMap() const -> AssetMap {
    return {{PushNotificationServiceType::Firebase, &iOSFirebasePushNotificationServiceAsset::s_type},
            {PushNotificationServiceType::APNS, &iOSAPNSPushNotificationServiceAsset::s_type}};
}

std::string AndroidPlatformNotificationsConfiguration::PathToManifestTemplateFile() const {
    const auto service = m_pushNotificationServiceAsset.As<AndroidPushNotificationServiceAsset>();
    return service ? service->ManifestTemplateFileOverride() : "";
}

void AndroidPlatformNotificationsConfiguration::OnValidate() const {
    // Paths are relative to the package folder, and an empty one means that nothing is overridden.
    // The loop goes on after an error, so one run reports all missing files.
    for (const std::string& path :
         {m_gradleTemplateFileOverride, m_gradleFileOverride, m_manifestFileOverride, PathToManifestTemplateFile()})
        if (!path.empty() && !Files::Exists(Folders::Package() + "/" + path))
            QVOutput::LogError("{} names a file that does not exist: {}", Name(), path);
}
