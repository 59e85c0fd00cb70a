/*
 * Holds what an Android or iOS build needs for a push service, as a small tree of assets. The base
 * class only asks which service an asset is for. One class per platform adds the fields that its
 * services share, and the classes for Firebase and APNS name their service and fill in those
 * fields in their constructors. The platform configurations refer to an asset through the base
 * class and use its answer to tell which service is set.
 */
#pragma once
#include "core/QVCRC32.h"
#include "core/platform/AndroidGradleDependency.h"
#include "core/platform/AndroidManifestMetadata.h"

// Build settings for push notification services. Only packaging tools read them: the game itself uses no such service.

ENUMERATION(PushNotificationServiceType, APNS = QVCRC32::GenerateInt("APNS"),
            Firebase = QVCRC32::GenerateInt("Firebase"))

class PushNotificationServiceAssetBase : public Asset {
public:
    // Pure virtual, so an asset can only be created from a class that names its service.
    // TryGetPushNotificationServiceType passes this answer on.
    virtual PushNotificationServiceType PushNotificationService() const = 0;

    DESCRIBE(PushNotificationServiceAssetBase, Asset)
};

// Fields for any push service on Android. The class stays abstract because it does not override
// PushNotificationService.
class AndroidPushNotificationServiceAsset : public PushNotificationServiceAssetBase {
public:
    const std::string& ManifestTemplateFileOverride() const { return m_manifestTemplateFileOverride; }

protected:
    // Relative to the package folder. If empty, OnValidate of the Android configuration skips it.
    std::string m_manifestTemplateFileOverride;
    Quovell::AndroidBillOfMaterials m_billOfMaterials;
    std::vector<Quovell::AndroidGradleDependency> m_dependencies;
    std::vector<Quovell::AndroidManifestMetadata> m_manifestMetadata;
    std::vector<std::string> m_javaSourceDirectoryOverrides;

    DESCRIBE(AndroidPushNotificationServiceAsset, PushNotificationServiceAssetBase, m_manifestTemplateFileOverride,
             m_billOfMaterials, m_dependencies, m_manifestMetadata, m_javaSourceDirectoryOverrides)
};

// The Android configuration maps Firebase to exactly this type, so a new Android service needs its
// own class and an entry in that map.
class AndroidFirebasePushNotificationServiceAsset : public AndroidPushNotificationServiceAsset {
public:
    AndroidFirebasePushNotificationServiceAsset();
    PushNotificationServiceType PushNotificationService() const override {
        return PushNotificationServiceType::Firebase;
    }

private:
    // All three are off at first. The constructor writes its manifest metadata as separate texts
    // and does not derive them from these fields.
    bool m_enableFirebaseAnalyticsOnNativeInitialisation = false;
    bool m_enableFirebaseScreenReportingOnNativeInitialisation = false;
    bool m_enableFirebaseCloudMessagingAutoInitOnNativeInitialisation = false;

    DESCRIBE(AndroidFirebasePushNotificationServiceAsset, AndroidPushNotificationServiceAsset,
             m_enableFirebaseAnalyticsOnNativeInitialisation, m_enableFirebaseScreenReportingOnNativeInitialisation,
             m_enableFirebaseCloudMessagingAutoInitOnNativeInitialisation)
};

class iOSPushNotificationServiceAsset : public PushNotificationServiceAssetBase {
public:
    // Parses the text anew at each call, so m_defaultPodVersion must stay in a form that Version
    // can read.
    Version DefaultPodVersion() const { return Version(m_defaultPodVersion); }

protected:
    struct PodFileEntry {
        // Inside this struct, the name Version means this text and not the type that
        // DefaultPodVersion returns.
        std::string Name, Version;

        DESCRIBE(PodFileEntry, void, Name, Version)
    };
    struct PListBooleanEntry {
        std::string Name;
        bool Value = false;

        DESCRIBE(PListBooleanEntry, void, Name, Value)
    };

    std::string m_nativeScriptsDirectory, m_nativeFrameworksDirectory, m_nativeAssetsDirectory;
    std::vector<PodFileEntry> m_pods;
    // Must be initialised in this base class, because the constructor of the Firebase asset reads
    // it to fill m_pods.
    std::string m_defaultPodVersion = "7.5.0";
    std::vector<PListBooleanEntry> m_pListEntries;

    DESCRIBE(iOSPushNotificationServiceAsset, PushNotificationServiceAssetBase, m_nativeScriptsDirectory,
             m_nativeFrameworksDirectory, m_nativeAssetsDirectory, m_pods, m_defaultPodVersion, m_pListEntries)
};

// Sets only the folder of the native scripts. The lists of pods and property list entries start
// empty.
class iOSAPNSPushNotificationServiceAsset : public iOSPushNotificationServiceAsset {
public:
    iOSAPNSPushNotificationServiceAsset() { m_nativeScriptsDirectory = "APNS~/NativeiOS"; }
    PushNotificationServiceType PushNotificationService() const override { return PushNotificationServiceType::APNS; }

    DESCRIBE(iOSAPNSPushNotificationServiceAsset, iOSPushNotificationServiceAsset)
};

class iOSFirebasePushNotificationServiceAsset : public iOSPushNotificationServiceAsset {
public:
    iOSFirebasePushNotificationServiceAsset();
    PushNotificationServiceType PushNotificationService() const override {
        return PushNotificationServiceType::Firebase;
    }

private:
    // Analytics starts switched on here, while the Android asset starts with all three switches
    // off.
    bool m_enableFirebaseAnalyticsOnNativeInitialisation = true;
    bool m_enableFirebaseScreenReportingOnNativeInitialisation = false;
    bool m_enableCloudMessagingAutoInitOnNativeInitialisation = false;

    DESCRIBE(iOSFirebasePushNotificationServiceAsset, iOSPushNotificationServiceAsset,
             m_enableFirebaseAnalyticsOnNativeInitialisation, m_enableFirebaseScreenReportingOnNativeInitialisation,
             m_enableCloudMessagingAutoInitOnNativeInitialisation)
};
