#pragma once
#include "core/config/SystemConfigurationAsset.h"
#include "services/platform/notifications/NotificationsNativeBridge.h"
#include "services/platform/notifications/PushNotificationServiceAssets.h"
#include "services/platform/notifications/QuovellEnumExtensions.h"

// Build settings for notifications on one platform. The game itself reads only the channel's name and description.
class PlatformNotificationsConfiguration : public Asset {
public:
    using AssetMap = QuovellEnumComparers::Map<PushNotificationServiceType, const Type*>;

    // Maps each push service of the platform (Android or iOS) to the type of asset that configures the service.
    virtual AssetMap PushNotificationServiceAssetMap() const = 0;

    std::optional<PushNotificationServiceType> TryGetPushNotificationServiceType() const;
    template <class T> Ref<T> GetPushNotificationServiceAsset(PushNotificationServiceType type) const {
        return PushNotificationServiceAssetMap()[type] == &T::s_type ? m_pushNotificationServiceAsset.As<T>() : nullptr;
    }

protected:
    Ref<PushNotificationServiceAssetBase> m_pushNotificationServiceAsset; // null without a push service

    DESCRIBE(PlatformNotificationsConfiguration, Asset, m_pushNotificationServiceAsset)
};

class AndroidPlatformNotificationsConfiguration : public PlatformNotificationsConfiguration {
public:
    static constexpr std::string_view DefaultGradleTemplatePath =
        "/NativeAndroid~/templates/TemplateBuildGradle.gradle";
    static constexpr std::string_view DefaultManifestTemplatePath =
        "/NativeAndroid~/templates/TemplateAndroidManifest_Local.xml";

    AssetMap PushNotificationServiceAssetMap() const override;
    NotificationsNativeBridge::Channel DefaultChannel() const {
        return {m_defaultNotificationChannelName, m_defaultNotificationChannelDescription};
    }
    // Path of the push service's template for the Android manifest. Empty if no push service is set.
    std::string PathToManifestTemplateFile() const;

    // Logs an error for each file that is named in these settings but missing from the package.
    void OnValidate() const;

private:
    std::string m_gradleTemplateFileOverride, m_gradleFileOverride, m_manifestFileOverride;
    bool m_rescheduleOnDeviceRestart = true;
    std::string m_customActivityName;
    std::string m_smallAndroidNotificationIconId = "icon_small", m_largeAndroidNotificationIconId = "icon_large";
    std::string m_defaultNotificationChannelName = "Game Notifications";
    std::string m_defaultNotificationChannelDescription = "Channel for game notifications";

    DESCRIBE(AndroidPlatformNotificationsConfiguration, PlatformNotificationsConfiguration,
             m_gradleTemplateFileOverride, m_gradleFileOverride, m_manifestFileOverride, m_rescheduleOnDeviceRestart,
             m_customActivityName, m_smallAndroidNotificationIconId, m_largeAndroidNotificationIconId,
             m_defaultNotificationChannelName, m_defaultNotificationChannelDescription)
};

class IOSPlatformNotificationsConfiguration : public PlatformNotificationsConfiguration {
public:
    AssetMap PushNotificationServiceAssetMap() const override;

    DESCRIBE(IOSPlatformNotificationsConfiguration, PlatformNotificationsConfiguration)
};

// Settings of QVNotifications, with one asset for Android and one for iOS. Either may be missing.
class QVNotificationsConfiguration : public SystemConfigurationAsset {
public:
    Ref<AndroidPlatformNotificationsConfiguration> AndroidConfigurationAsset() const {
        return m_androidConfigurationAsset;
    }
    Ref<IOSPlatformNotificationsConfiguration> IOSConfigurationAsset() const { return m_iOSConfigurationAsset; }
    void Validate() override {}

private:
    Ref<AndroidPlatformNotificationsConfiguration> m_androidConfigurationAsset;
    Ref<IOSPlatformNotificationsConfiguration> m_iOSConfigurationAsset;

    DESCRIBE(QVNotificationsConfiguration, SystemConfigurationAsset, m_androidConfigurationAsset,
             m_iOSConfigurationAsset)
};
