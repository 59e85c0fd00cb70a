#include "app/boot/PlugInController.h"
#include "common/VersionIdentifiers.h"
#include "core/routines/QVCoroutine.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/text/Numbers.h"
#include "progress/store/ObjectMonitor.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/platform/ServiceSettings.h"
#include "services/platform/identity/UserIdentification.h"
#include "services/platform/notifications/QVNotifications.h"
#include "services/platform/notifications/QVNotificationsConfiguration.h"
#include "services/platform/plugins/NQAndroidPermissionsManager.h"
#include "services/platform/plugins/NQPlugin.h"
#include "shell/device/DeviceComponents.h"
#include "shell/stacks/DialogStack.h"
#include "support/BootedGameTest.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"
#include "support/Reports.h"

using testing::ElementsAre;
using enum AndroidPermission;

namespace {

using PlugInsTest = CoreTest;
using PlugInsInTheGameTest = BootedGameTest;

struct Asker : Tracked {
    void One(bool granted) { answers.push_back(ToText(granted)); }
    void Several(std::span<const NQAndroidPermissionsManager::PermissionResult> results) {
        for (const auto& [permission, granted] : results) answers.push_back(ToText(permission) + " " + ToText(granted));
    }

    std::vector<std::string> answers;
};

Ref<PushNotificationServiceAssetBase>& PushServiceOf(PlatformNotificationsConfiguration& platform) {
    return *static_cast<Ref<PushNotificationServiceAssetBase>*>(
        FindMember(platform, "pushNotificationServiceAsset").Field());
}

TEST_F(PlugInsTest, PermissionsAreAskedOneAfterTheOther) {
    ServiceSettings::refusedPermissions.Set({int(CAMERA)});
    auto& permissions = Make<NQAndroidPermissionsManager>();
    Asker asker;
    permissions.RequestPermissions({RECORD_AUDIO, CAMERA}, Bind<&Asker::Several>(&asker));
    permissions.RequestPermissions({});
    permissions.RequestPermission(WRITE_EXTERNAL_STORAGE, Bind<&Asker::One>(&asker));
    RunFrames(1);
    EXPECT_THAT(asker.answers, ElementsAre("RECORD_AUDIO True", "CAMERA False"));
    RunFrames(2);
    EXPECT_EQ(asker.answers.back(), "True");
    EXPECT_FALSE(permissions.IsPermissionGranted(CAMERA));
    EXPECT_THAT(permissions.DecodeResults("9,x:0,8:0:0,,8:-1"),
                ElementsAre(NQAndroidPermissionsManager::PermissionResult{READ_EXTERNAL_STORAGE, false}));
}

TEST_F(PlugInsTest, TheIdsChangeAtEveryStart) {
    const std::string player = UserIdentification::PlayerID(), advertising = UserIdentification::AdvertisingID();
    EXPECT_NE(player, advertising);
    Restart();
    EXPECT_NE(UserIdentification::PlayerID(), player);
    EXPECT_NE(UserIdentification::AdvertisingID(), advertising);
}

TEST_F(PlugInsTest, AMissingIdIsAskedForAgainAfterASecond) {
    UserIdentification::SetIsPlayerIDReady(false);
    const Ref<Running> retry =
        QVCoroutine::Start(UserIdentification::RetryUntilReady(&UserIdentification::RetrievePlayerID));
    RunSeconds(0.9);
    EXPECT_FALSE(UserIdentification::IsPlayerIDReady());
    RunSeconds(0.2);
    EXPECT_TRUE(UserIdentification::IsPlayerIDReady());
    EXPECT_FALSE(retry);
}

TEST_F(PlugInsTest, ThePushTokenIsAskedForOnceAndKept) {
    auto& notifications = Make<QVNotifications>("QVNotifications");
    EXPECT_EQ(notifications.GetPushToken() + notifications.GetPushToken(), "");
    EXPECT_EQ(SdkReports("Notifications.Register").size(), 1u);
    ServiceCalls::Send("QVNotifications", "Native_ReceivedPushToken", "token");
    RunFrames(1);
    EXPECT_EQ(notifications.GetPushToken(), "token");
    EXPECT_EQ(int(ReceivedNotificationType::Local), -2088913497);
}

TEST_F(PlugInsTest, APushServiceIsFoundOnlyAsWhatItIs) {
    using enum PushNotificationServiceType;
    auto& android = Asset::Make<AndroidPlatformNotificationsConfiguration>();
    EXPECT_FALSE(android.TryGetPushNotificationServiceType());
    auto& service = Asset::Make<AndroidFirebasePushNotificationServiceAsset>();
    PushServiceOf(android) = service;
    *static_cast<std::string*>(FindMember(service, "manifestTemplateFileOverride").Field()) = "absent.xml";
    EXPECT_TRUE(android.GetPushNotificationServiceAsset<AndroidFirebasePushNotificationServiceAsset>(Firebase));
    EXPECT_FALSE(android.GetPushNotificationServiceAsset<AndroidFirebasePushNotificationServiceAsset>(APNS));

    // Each platform knows only its own services.
    auto& apple = Asset::Make<IOSPlatformNotificationsConfiguration>();
    PushServiceOf(apple) = service;
    EXPECT_FALSE(apple.GetPushNotificationServiceAsset<AndroidFirebasePushNotificationServiceAsset>(Firebase));
    PushServiceOf(apple) = Asset::Make<iOSAPNSPushNotificationServiceAsset>();
    EXPECT_EQ(apple.TryGetPushNotificationServiceType(), APNS);
    PushServiceOf(apple) = Asset::Make<iOSFirebasePushNotificationServiceAsset>();
    EXPECT_TRUE(apple.GetPushNotificationServiceAsset<iOSFirebasePushNotificationServiceAsset>(Firebase));

    EXPECT_EQ(QuovellEnumExtensions::GetString(PushNotificationServiceType(221729742)), "APNS");
    EXPECT_EQ(QuovellEnumExtensions::GetString(PushNotificationServiceType(-2)), "0xFFFFFFFE");

    const ExpectedErrors errors;
    android.OnValidate();
    EXPECT_THAT(errors.Texts(), ElementsAre(testing::HasSubstr("absent.xml")));
}

TEST_F(PlugInsTest, AnAppsIdCannotChangeTheStoresAddress) {
    NQCrossPromotion::OpenAppStore("12/../x?y");
    EXPECT_THAT(Device::OpenedAddresses(), ElementsAre(testing::EndsWith("/app/id12%2F..%2Fx%3Fy?mt=8")));
}

TEST_F(PlugInsTest, AttributionDoesNotNameAPlayerOfUnknownAge) {
    PlugInController::InitAppsFlyer();
    EXPECT_THAT(ServiceCalls::Recorded().front().fields,
                testing::Contains(testing::Pair(testing::_, testing::StrCaseEq("true"))));
}

TEST_F(PlugInsInTheGameTest, ARefusedStorageIsExplainedAgainAndThenLeadsToTheSettings) {
    ASSERT_TRUE(Boot({"--set", "refused-permissions=9"}));
    NQAndroidPermissionsManager::Instance()->RequestPermission(WRITE_EXTERNAL_STORAGE, {}, true);
    for (int showing = 0; showing < 2; ++showing) {
        RunSeconds(1);
        EXPECT_THAT(SdkReports("Permissions.OpenSettings"), testing::IsEmpty());
        Play("tap StoragePermissionDialog/SafeZone/Panel/Buttons/Confirm");
    }
    RunSeconds(1);
    EXPECT_EQ(SdkReports("Permissions.OpenSettings").size(), 1u);
    EXPECT_FALSE(DialogStack::IsDialogShown());
}

TEST_F(PlugInsInTheGameTest, EachNewVersionIsOfferedOnce) {
    const struct {
        std::string_view inStore;
        bool isOffered;
    } starts[] = {{VersionIdentifiers::Version, false}, {"99.0.0", true}, {"99.0.0", false}};
    for (const auto& [inStore, isOffered] : starts) {
        Launch();
        ASSERT_TRUE(Files::Write(
            Folders::Data() + "/CachedGatekeeperData",
            fmt::format(R"({{"update_dialog":{{"enabled":true,"store_version_android":"{}"}}}})", inStore)));
        if (isOffered) {
            ASSERT_TRUE(RunUntilEvent("OnDialogShown", 20));
            Play("0.5 tap AppUpdateDialog/SafeZone/Panel/Buttons/Confirm");
        }
        EXPECT_TRUE(ReachMenu()) << inStore;
        EXPECT_EQ(std::ranges::count(Device::OpenedAddresses(), ServiceSettings::storePage()), isOffered) << inStore;
    }
}

TEST_F(PlugInsInTheGameTest, AdvertsAndReturnsAreReported) {
    ASSERT_TRUE(Boot());
    AdCallback& adverts = QVAdvertisement::Instance().GetAdCallback();
    adverts.FireOnShown(AdProviderType::Stub, AdFormatType::Banner);
    adverts.FireOnHidden(AdProviderType::Stub, AdFormatType::Banner);
    adverts.FireOnError(AdProviderType::Stub, AdFormatType::Banner, "3", "no fill");
    RunFrames(2);
    for (const char* event : {"ad_watched", "ad_failed"}) EXPECT_EQ(Reports(event).size(), 1u) << event;

    World::SetPaused(true);
    World::SetPaused(false);
    RunFrames(1);
    EXPECT_THAT(m_events->Lines({"SessionStarted", "OnAppLeavesBackground"}),
                ElementsAre("SessionStarted", "OnAppLeavesBackground"));
}

TEST_F(PlugInsInTheGameTest, AMonitorShowsItsObjectWhereItIsWanted) {
    ASSERT_TRUE(Boot());
    const struct {
        const char* wishes;
        bool isShown;
    } monitors[] = {{"androidPlatforms: [Google], ageGateRequirement: PushNotif, plugins: [Videos]", true},
                    {"androidPlatforms: [Amazon]", false},
                    {"androidPlatforms: [Google], buildConfigs: [Development]", false},
                    {"androidPlatforms: [Google], plugins: [Social]", false},
                    {"androidPlatforms: [Google], limitedRegion: JapanOnly", false},
                    {"androidPlatforms: [Google], limitedRegion: ExcludeJapan", true}};
    for (const auto& [wishes, isShown] : monitors) {
        const Ref<Object> hidden = Object::Make("Hidden"), destroyed = Object::Make("Destroyed");
        AddAuthored<ObjectMonitor>(*hidden, fmt::format("{{ {} }}", wishes));
        AddAuthored<ObjectMonitor>(*destroyed, fmt::format("{{ {}, destoryIfNotNeeded: true }}", wishes));
        RunFrames(2);
        EXPECT_EQ(hidden->Active(), isShown) << wishes;
        EXPECT_EQ(bool(destroyed), isShown) << wishes;
    }

    const Ref<FeatureGuard> guard = AddAuthored<FeatureGuard>(Object::Make("Guarded"), "{ featureToGuard: Unknown }");
    RunFrames(2);
    EXPECT_FALSE(guard);
}

}
