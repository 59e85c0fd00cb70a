#pragma once
#include "core/config/SystemConfigurationAsset.h"
#include "services/platform/notifications/NotificationsNativeBridge.h"
#include "services/platform/notifications/PushNotificationServiceAssets.h"
#include "services/platform/notifications/QuovellEnumExtensions.h"

// How notifications join the build for one platform. Of all this the game reads only the name of the channel.
class PlatformNotificationsConfiguration : public Asset {
public:
    using AssetMap = QuovellEnumComparers::Map<PushNotificationServiceType, const Type*>;

    // The services of this platform, and the kind of asset that describes each.
    virtual AssetMap PushNotificationServiceAssetMap() const = 0;

    std::optional<PushNotificationServiceType> TryGetPushNotificationServiceType() const;
    template <class T> Ref<T> GetPushNotificationServiceAsset(PushNotificationServiceType type) const {
        return PushNotificationServiceAssetMap()[type] == &T::s_type ? m_pushNotificationServiceAsset.As<T>() : nullptr;
    }

protected:
    Ref<PushNotificationServiceAssetBase> m_pushNotificationServiceAsset; // may be none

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
    std::string PathToManifestTemplateFile() const; // empty without a push service

    // Logs each file that takes the place of a default one, and is not in the package.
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

// The settings of the QVNotifications. Either platform may be left out.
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
