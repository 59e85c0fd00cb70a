/*
 * Registers the push service assets and gives the Firebase ones their default build settings.
 */
#include "services/platform/notifications/PushNotificationServiceAssets.h"

REGISTER_TYPE(PushNotificationServiceAssetBase);
REGISTER_TYPE(AndroidPushNotificationServiceAsset);
REGISTER_TYPE(AndroidFirebasePushNotificationServiceAsset);
REGISTER_TYPE(iOSPushNotificationServiceAsset);
REGISTER_TYPE(iOSAPNSPushNotificationServiceAsset);
REGISTER_TYPE(iOSFirebasePushNotificationServiceAsset);

AndroidFirebasePushNotificationServiceAsset::AndroidFirebasePushNotificationServiceAsset() {
    m_manifestMetadata = {{"firebase_analytics_collection_enabled", "0"},
                          {"firebase_messaging_auto_init_enabled", "0"}};
    m_javaSourceDirectoryOverrides = {"src/Firebase"};
}

iOSFirebasePushNotificationServiceAsset::iOSFirebasePushNotificationServiceAsset() {
    m_nativeScriptsDirectory = "NativeiOS~/Firebase";
    m_nativeAssetsDirectory = "Plugins/iOS/Native~/notifications/firebase";
    // The base class is already constructed here, so m_defaultPodVersion holds "7.5.0". Both pods
    // get a copy of that text, and a later change of the field does not reach them.
    m_pods = {{"Firebase/Messaging", m_defaultPodVersion}, {"Firebase/Analytics", m_defaultPodVersion}};
    // Each entry gives only a name, so its Value keeps the default, false.
    m_pListEntries = {{"FirebaseScreenReportingEnabled"},
                      {"FIREBASE_ANALYTICS_COLLECTION_ENABLED"},
                      {"FirebaseMessagingAutoInitEnabled"}};
}
