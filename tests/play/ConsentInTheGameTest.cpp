#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/ui/buttons/QVButton.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/LocalAnswers.h"
#include "engine/ui/Text.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "services/consent/AgeGateController.h"
#include "services/consent/LegalHost.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/consent/dialogs/AgeGateWidgets.h"
#include "services/consent/dialogs/Dialog_AgeGate.h"
#include "services/consent/dialogs/Dialog_PlayerConsent.h"
#include "services/platform/ServicePanel.h"
#include "services/platform/notifications/LocalNotificationManager.h"
#include "services/platform/notifications/QVNotifications.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"
#include "support/BootedGameTest.h"
#include "support/Reports.h"

using testing::ElementsAre;
using testing::HasSubstr;
using enum AgeRestriction::RestrictedFeature;

namespace {

void Serve(std::string_view address, std::string body) {
    AnswerLocally(address, [body](const LocalRequest&) { return HttpResponse{.code = 200, .body = body}; });
}

std::string InData(std::string_view file) { return fmt::format("{}/{}", Folders::Data(), file); }

// Opens the pages of the consent dialog, which the boot doesn't show. Each page opens after the answer on the page
// before.
struct Interview : Tracked {
    VriskLegalPlugin& Plugin() const { return *VriskLegalPlugin::Instance(); }

    void Begin() { Plugin().RequestConsent(false, Bind<&Interview::AskImprovement>(this)); }
    void AskImprovement() {
        Plugin().RequestAdImprovementConsent(Bind<&Interview::AskAgain>(this), Bind<&Interview::AskType>(this));
    }
    void AskAgain() {
        Plugin().RequestAdImprovementConfirmation(Bind<&Interview::End>(this), Bind<&Interview::AskImprovement>(this));
    }
    void AskType() { Plugin().RequestAdType(Bind<&Interview::Confirm>(this), Bind<&Interview::AskImprovement>(this)); }
    void Confirm(ComplianceManager::AdType chosen) {
        adType = chosen;
        Plugin().RequestAdImprovementConfirmation(Bind<&Interview::End>(this), Bind<&Interview::AskType>(this));
    }
    void End() { hasEnded = true; }
    void TellAge(int told) { age = told; }

    std::optional<ComplianceManager::AdType> adType;
    bool hasEnded = false;
    int age = 0;
};

class ConsentTest : public BootedGameTest {
protected:
    // Boots in a country where players under 21 can't give their consent. The game assumes that every player is 18.
    [[nodiscard]] bool BootAsChild() {
        Launch();
        Serve(LegalHost::versionFile, R"({"L":1,"C":2,"A":1})");
        Serve(LegalHost::countryIndex, R"({"countries":[{"id":"gb","age":21,"type":"consent","overAge":-1}]})");
        return ReachMenu();
    }
    void Tap(std::string_view element) {
        RunSeconds(0.5);
        Play(fmt::format("tap {}", element));
        RunSeconds(0.5);
    }
};

TEST_F(ConsentTest, ANewPlayerIsAskedNothing) {
    Launch();
    EXPECT_TRUE(AgeRestriction::IsRestricted(PushNotif));
    ASSERT_TRUE(ReachMenu());
    EXPECT_THAT(m_events->Lines({"LegalAccessGranted", "AgeConfirmed", "OnDialogShown"}),
                ElementsAre("LegalAccessGranted", "AgeConfirmed"));
    EXPECT_TRUE(Files::Exists(InData("legalcache.json")));
    EXPECT_FALSE(Files::Exists(VriskLegalPlugin::GetSaveFilePath()));
    EXPECT_FALSE(AgeRestriction::IsRestricted(PushNotif));
    EXPECT_EQ(VriskLegalPlugin::AgeRequirement(), 18);
}

TEST_F(ConsentTest, AChildStaysOneAfterARestartAndADamagedRecord) {
    ASSERT_TRUE(BootAsChild());
    EXPECT_EQ(VriskLegalPlugin::AgeRequirement(), 21);

    ASSERT_TRUE(Files::Write(VriskLegalPlugin::GetSaveFilePath(), R"({"m_playerAge":)"));
    Launch();
    AnswerLocally(LegalHost::address, [](const LocalRequest&) { return HttpResponse{.code = 500}; });
    {
        const ExpectedErrors errors;
        ASSERT_TRUE(ReachMenu());
        EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("error loading cache: ")));
    }
    EXPECT_TRUE(VriskLegalPlugin::RestrictedAgeMode() && !VriskLegalPlugin::ConsentedBehaviouralAds());
    for (const auto feature : {PushNotif, GooglePlay, Twitter_NOT_IN_USE})
        EXPECT_TRUE(AgeRestriction::IsRestricted(feature));
    EXPECT_EQ(Object::Make("Display").Add<AgeGatingDebugDisplay>().AgeGateDebug(), "Age Gating: RESTRICTED (3/3)");

    ProcessManager::GetSystem<LocalNotificationManager>()->RequestClientDataNotification(
        LocalNotificationType::MissionCooldownEnded, DateTime::UtcNow().AddHours(1), {}, {});
    World::SetFocus(false);
    RunFrames(1);
    EXPECT_THAT(QVNotifications::Instance()->Bridge().Planned(), testing::IsEmpty());
}

TEST_F(ConsentTest, TheTuningMayLiftRestrictions) {
    ASSERT_TRUE(Files::Write(InData("CachedGatekeeperData"), R"({"age_gating":{"restricted_google_play":false}})"));
    ASSERT_TRUE(BootAsChild());
    EXPECT_TRUE(AgeRestriction::IsRestricted(PushNotif));
    EXPECT_FALSE(AgeRestriction::IsRestricted(GooglePlay));

    ASSERT_TRUE(Files::Write(InData("CachedGatekeeperData"), R"({"age_gating":{"enabled":false}})"));
    ASSERT_TRUE(BootAsChild());
    EXPECT_EQ(AgeRestriction::DEV_GetStatus(), "unrestricted");
}

TEST_F(ConsentTest, TheWaitingPageStaysUntilThePlatformHasItsAnswer) {
    Launch({"--set", "consent-platform=true", "--set", "consent-answer=Silent"});
    EXPECT_FALSE(RunUntilEvent("LegalAccessGranted", 15));
    EXPECT_EQ(DialogStack::GetDialogShown(), VriskLegalPlugin::PlayerConsentDialog);
    Play("key Escape");
    RunSeconds(1);
    EXPECT_TRUE(DialogStack::IsDialogShown());

    // Show the question as the platform does when the game has a window.
    ConsentManagementPlatform& platform = Shared<ConsentManagementPlatform>();
    ServicePanel::Display({"CONSENT_FORM_TITLE"_text, "CONSENT_FORM_BODY"_text,
                           Bind<&ConsentManagementPlatform::Accept>(&platform),
                           Bind<&ConsentManagementPlatform::Refuse>(&platform)});
    Tap("ServicePanel/SafeZone/Panel/Buttons/Confirm");
    ASSERT_TRUE(ReachMenu());
    EXPECT_TRUE(VriskLegalPlugin::ConsentedBehaviouralAds());
    EXPECT_FALSE(DialogStack::IsDialogShown());

    m_events->Clear();
    VriskLegalPlugin::ComplianceManagerInstance().OptOutAds();
    RunSeconds(1);
    EXPECT_EQ(DialogStack::GetDialogShown(), VriskLegalPlugin::PlayerOptOutConsentDialog);
    platform.Refuse();
    RunSeconds(1);
    EXPECT_THAT(m_events->Lines({"LegalAccessRevoked", "LegalAccessGranted"}),
                ElementsAre("LegalAccessRevoked", "LegalAccessGranted"));
    EXPECT_TRUE(VriskLegalPlugin::RestrictedAdsMode());

    Play("tap PlayButton");
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    EXPECT_TRUE(RunUntil([] { return Zolt::Tracker()->DistanceTravelled() > 10; }));
}

// The answer comes while the waiting page is still popping up.
TEST_F(ConsentTest, AQuickAnswerLeavesNoPageBehindAndARefusalOutlastsADamagedRecord) {
    // The refusal is remembered, so the third start doesn't ask for consent.
    for (const char* answer : {"Error", "Refused", "Accepted"}) {
        const ExpectedErrors errors;
        ASSERT_TRUE(Boot({"--set", "consent-platform=true", "--set", fmt::format("consent-answer={}", answer)}));
        EXPECT_FALSE(DialogStack::IsDialogShown()) << answer;
        EXPECT_FALSE(VriskLegalPlugin::ConsentedBehaviouralAds()) << answer;
        EXPECT_EQ(errors.Texts().size(), 1u) << "of the platform, or else of the record";
        ASSERT_TRUE(Files::Write(VriskLegalPlugin::GetSaveFilePath(), "damaged"));
    }
}

TEST_F(ConsentTest, ThePagesLeadOnAndBack) {
    using enum ConsentPage;
    ASSERT_TRUE(Boot());
    Interview interview;
    interview.Begin();
    const auto dialog = DialogStack::CurrentDialog().As<Dialog_PlayerConsent>();

    dialog->Trigger_Privacy();
    dialog->Trigger_TermsOfService(); // ignored while the first page is still opening
    Tap("Links/Terms");
    EXPECT_THAT(Device::OpenedAddresses(), ElementsAre(testing::EndsWith("privacy_policy"), testing::EndsWith("eula")));

    Tap("Agree");
    Tap("Reject");
    Play("key Escape");
    RunSeconds(0.5);
    EXPECT_THAT(dialog->History(), ElementsAre(PrivacyTerms, ImproveExperience));
    EXPECT_THAT(Scene::FindByName("Improve")->FindChild("Body")->Get<Text>().GetText(), HasSubstr("your interests"));

    Tap("Accept");
    Tap("Confirm/Buttons/Back");
    EXPECT_EQ(dialog->History().back(), ImproveExperience);
    Tap("Reject");
    Tap("Generic/Radio");
    Tap("AdType/Buttons/Submit");
    Tap("Confirm/Buttons/Submit");
    EXPECT_TRUE(interview.hasEnded);
    EXPECT_EQ(interview.adType, ComplianceManager::AdType::Generic);

    // The consent platform can grant access while a page of the dialog slides in and blocks touches. When the dialog
    // closes, touches must work again.
    dialog->SetState(WaitForExternalDialog);
    RunFrames(1);
    ASSERT_TRUE(ScreenBlockController::Instance()->IsBlocked());
    DialogStack::HideDialog();
    EXPECT_FALSE(ScreenBlockController::Instance()->IsBlocked());

    for (const char* showing : {"first", "second"}) {
        VriskLegalPlugin::Instance()->ShowConsentPage(ImproveExperience);
        RunSeconds(1.5);
        EXPECT_TRUE(Scene::FindByName("Improve")) << showing;
        DialogStack::HideDialog();
    }
}

TEST_F(ConsentTest, TheAgeGateTakesAnAgeAndThenCoolsDown) {
    ASSERT_TRUE(Boot());
    Interview interview;
    VriskLegalPlugin::Instance()->RequestPlayerAge(Bind<&Interview::TellAge>(&interview));
    Tap("Keys/Enter"); // confirms, although no age was entered yet
    Play("key Escape");
    for (const char* key : {"Key2", "Key5", "Keys/Enter"}) Tap(key);
    EXPECT_EQ(interview.age, 25);
    EXPECT_FALSE(Dialog_AgeGate::IsOnDialogStack());
    EXPECT_THAT(ValuesOf(Reports("new_age_gate_data"), "dialog_option"), ElementsAre("Age Keypad Entry", "Age"));
    EXPECT_THAT(ValuesOf(Reports("new_age_gate_data"), "dialog_displayed_times"), ElementsAre("2", "2"));

    Dialog_AgeGate::Display(/*allowAndroidBackButton=*/true);
    for (const char* key : {"Key9", "Keys/Enter"}) Tap(key);
    EXPECT_EQ(DialogStack::GetDialogShown(), "General Info Dialog");
    EXPECT_THAT(Files::ReadText(VriskLegalPlugin::GetSaveFilePath()).value(), HasSubstr(R"("m_playerAge":9,)"));

    ASSERT_TRUE(Boot());
    EXPECT_TRUE(AgeGateController::Instance()->CooldownIsActive());
    Tap("OptionsButton");
    Object& setAge = Scene::FindFirst<SettingsAgeSetLogic>(Include::Inactive)->GetObject();
    setAge.SetActive(true);
    EXPECT_FALSE(setAge.Get<QVButton>().Interactable());
    Clock::SetDeviceMilliseconds(Clock::DeviceMilliseconds() + 121 * 60'000);
    EXPECT_FALSE(AgeGateController::Instance()->CooldownIsActive());
    EventDispatch::GenerateEvent("PlayerDeclaredAge");
    EXPECT_TRUE(setAge.Get<QVButton>().Interactable());
    VriskLegalPlugin::DeleteSaveData();
    EXPECT_FALSE(Files::Exists(VriskLegalPlugin::GetSaveFilePath()));
}

}
