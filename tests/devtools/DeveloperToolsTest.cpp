#include "devtools/DeveloperTools.h"
#include "app/modes/GameState.h"
#include "common/AppModes.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "devtools/displays/DebugAdvertInfo.h"
#include "devtools/displays/DebugEventsInfo.h"
#include "devtools/page/MenuDebug.h"
#include "devtools/profiler/QVProfilerDataManager.h"
#include "devtools/selectors/DebugOpenPage.h"
#include "devtools/server/Dialog_DebugVriskServerLogin.h"
#include "devtools/server/VriskServerDebugTests.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/scene/NamedMember.h"
#include "engine/text/Strings.h"
#include "engine/ui/gui/Gui.h"
#include "engine/ui/gui/GuiSurface.h"
#include "engine/ui/pointers/InputField.h"
#include "play/PlayedGameTest.h"
#include "progress/wallets/RingStorage.h"
#include "run/content/BossContentManager.h"
#include "run/environment/SceneLoader.h"
#include "run/hud/display/HudDisplay.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/platform/notifications/LocalNotificationManager.h"
#include "services/server/ServerIdentifiers.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuSceneRegistrar.h"
#include "support/LiveEvents.h"

using testing::Contains, testing::HasSubstr, testing::SizeIs;

namespace {

class Tools : public PlayedGameTest {
protected:
    [[nodiscard]] bool BootForDevelopment(std::vector<std::string> arguments = {}) {
        arguments.insert(arguments.end(), {"--set", "development-build=true"});
        const bool booted = Boot(arguments);
        RunSeconds(1);
        return booted;
    }
    void OpenDebugPage() {
        Play("key F1 \n tap Debug page");
        EXPECT_TRUE(ReachPage(MenuEnums::menu_debug));
    }
    bool Shows(std::string_view control) {
        RunFrames(3);
        return bool(Gui::FindTouchPoint(control));
    }
    static std::string Shown(std::string_view field) {
        return NamedMember(*MenuDebug::Instance(), field).Read().ToText();
    }
};

TEST_F(Tools, TheListOfEventsTellsWhereTheRunnerDied) {
    const TemporaryFolder folder;
    ASSERT_TRUE(Install(1, {"--events", folder / "events.txt"}) && PressPlay() && RunUntilEvent("OnZoltDeath", 120));
    const std::string events = Files::Read(folder / "events.txt").value();
    EXPECT_THAT(events.substr(events.find("OnZoltDeath")),
                testing::MatchesRegex("OnZoltDeath [A-Za-z]+ at [0-9]+ on \"[0-9]+: .+\", "
                                      "(Left|Middle|Right), Template .+\n(.|\n)*"));
}

TEST_F(Tools, AreNotThereOutsideDevelopmentBuilds) {
    ASSERT_TRUE(Boot());
    Play("key F1 \n key F2 \n key F3 \n key F8 \n tap 0.02 0.43");
    EXPECT_FALSE(Scene::FindFirst<GuiSurface>(Include::Inactive));
    EXPECT_FALSE(Scene::FindFirst<DeveloperTools>(Include::Inactive));
    EXPECT_THAT(MenuSceneRegistrar::GetAllRegisteredKeys(), testing::Not(Contains("menu_debug")));
    EXPECT_FALSE(DialogStack::Instance()->FindDialog(Dialog_DebugVriskServerLogin::dialog_identifier));
}

TEST_F(Tools, OpenAndCloseAndKeepTheirTouchesFromTheGame) {
    ASSERT_TRUE(BootForDevelopment());
    for (const Ref<Component>& part : Scene::FindFirst<DeveloperTools>()->GetObject().FindAllBelow<Component>()) {
        const bool takesSteps =
            part->Active() && part->GetType().overridden & (Type::FixedUpdate | Type::Update | Type::LateUpdate);
        EXPECT_EQ(takesSteps, part->GetType().ShortName() == "QVLogHandler") << part->ToText();
    }

    Play("tap DeveloperButton \n tap Info \n tap Logs \n tap All on \n tap GameState");
    EXPECT_EQ(Preferences::GetInt("ScoreTracker"), 1);
    EXPECT_EQ(Preferences::GetInt("GameState", -1), 0);
    Play("tap All off");
    EXPECT_EQ(Preferences::GetInt("ScoreTracker", -1), 0);
    Play("tap Open \n tap PlayButton \n tap menu_ \n tap menu_credits \n 1 tap Open page");
    EXPECT_TRUE(ReachPage(MenuEnums::menu_credits));
    EXPECT_FALSE(m_events->Has("OnNewGameAboutToStart"));

    Play("key F2");
    EXPECT_TRUE(Shows("Breadcrumb: menu_credits"));
    Play("key Escape \n key F3");
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_credits);
    EXPECT_FALSE(Shows("Hide"));
    Play("tap Groups \n tap Memory \n tap Physics");
    for (int i = 0; i < 2; ++i) TakePicture();
    RunFrames(3);
    const std::string figures =
        ProcessManager::GetSystem<QVProfilerDataManager>()->GetProfilerSnapshot(/*activeOnly=*/true);
    EXPECT_THAT(figures.substr(figures.find("---")), testing::Not(HasSubstr("NA"))) << "every authored counter exists";
}

TEST_F(Tools, ADialogThatIsOpenedWithoutItsParametersJamsNothing) {
    ASSERT_TRUE(BootForDevelopment());
    Play("key F1");
    const auto choices = Scene::FindFirst<DebugOpenPage>()->GetObject().FindAllBelow<ComboBox>();
    const auto choose = [&](int list, std::string_view name) {
        const auto& options = choices.at(list)->Options();
        choices[list]->SetIndex(int(std::ranges::find(options, name) - options.begin()));
    };
    choose(1, "Service Panel");
    choose(2, "TopRingBarOverlay");
    Play("tap Open overlay \n key F1 \n tap Open dialog");
    EXPECT_EQ(DialogStack::GetDialogShown(), "Service Panel");
    Play("1 key Escape");
    EXPECT_TRUE(RunUntil([] { return DialogStack::QueueSize() == 0; })) << DialogStack::GetDialogShown();
    for (const char* dialog : {"Character Download Progress Dialog", "s_dialog_character_unlock"}) {
        const ExpectedErrors errors;
        DialogStack::ShowDialog(dialog);
        EXPECT_EQ(DialogStack::GetDialogShown(), "");
    }
    EXPECT_TRUE(Shows("Next (1 important")) << "the log window tells why";
}

TEST_F(Tools, ThePanelKnowsTheLiveEventsAndTheLastAdverts) {
    ASSERT_TRUE(BootForDevelopment());
    QVAdvertisement::Instance().GetAdCallback().FireOnLoaded({.format = AdFormatType::Banner, .network = "Posters"});
    Play("key F1 \n tap Info");
    const auto formats = Scene::FindAll<DebugAdFormatProviderInfo>();
    ASSERT_THAT(formats, SizeIs(3));
    EXPECT_EQ(NamedMember(*formats[1], "Summary").Read().ToText(), "Stub, Posters, Standard");

    StartEvent({.id = "hunt", .effects = {GameServerAPI::EventEffectContentSet{"Sweet"}}, .startsIn = 3600});
    Play("tap Events \n tap Refresh");
    const auto events = Scene::FindAll<DebugEventInfo>();
    ASSERT_THAT(events, SizeIs(1));
    EXPECT_EQ(NamedMember(*events[0], "eventStatus").Read().ToText(), "Scheduled");
    EXPECT_THAT(Scene::FindAll<DebugEffectInfo>(), SizeIs(1));
}

TEST_F(Tools, TheDebugPageGivesAndSwitches) {
    ASSERT_TRUE(BootForDevelopment());
    const int rings = RingStorage::TotalBankedRings(), stars = RingStorage::TotalStarRings();
    OpenDebugPage();
    for (const char* next : {"lowEnd", "highEnd", "medEnd"}) {
        Play("tap " + Shown("WaterType"));
        RunSeconds(0.5);
        EXPECT_EQ(Shown("WaterType"), next);
    }
    Play("tap No pause \n tap Flip \n tap Player \n tap Give 10,000 \n tap Show hidden \n tap Skip the tutorial \n tap "
         "Copy the save");
    EXPECT_EQ(RingStorage::TotalBankedRings(), rings + 10'000);
    EXPECT_EQ(RingStorage::TotalStarRings(), stars + 100);
    EXPECT_FALSE(DialogStack::IsDialogShown());
    EXPECT_TRUE(GameState::GetScreenshotEnabled());
    EXPECT_THAT(Device::Clipboard(), HasSubstr("True"));

    Play("tap Device \n tap In 5 s \n tap In 10 s");
    const auto reminders = ProcessManager::GetSystem<LocalNotificationManager>()->ActiveNotifications();
    const auto isFreeSpin = [](const auto& it) {
        return it.NotificationType() == LocalNotificationType::WheelOfFortuneFreeSpinAvailable;
    };
    ASSERT_EQ(std::ranges::count_if(reminders, isFreeSpin), 1);
    EXPECT_NEAR((std::ranges::find_if(reminders, isFreeSpin)->m_requestedDate - DateTime::UtcNow()).TotalSeconds(), 10,
                0.5);
    EXPECT_EQ(Shown("cmpDebugLocation"), "CMP Debug Location: Disabled");
    Play("tap NonEEA \n tap Delete downloaded \n tap Really?");
    EXPECT_EQ(Shown("cmpDebugLocation"), "CMP Debug Location: NonEEA");

    Play("tap Run \n tap Rings around");

    for (const Member& member : MenuDebug::s_type.members) {
        const bool takesNothing = member.parameters.empty() && member.name != "Trigger_DeleteSaveData";
        if (takesNothing && member.name.starts_with("Trigger_")) // call it twice, so that a toggle is undone
            for (int call = 0; call < 2; ++call) MenuDebug::Instance()->GetObject().Send(member.name);
    }
    EXPECT_EQ(Shown("TouchRenderingEnabled"), "True");
    MenuDebug::Instance()->GetObject().Send("Trigger_DEV_ToggleTouchRendering");

    const std::pair<const char*, const char*> flips[] = {{"Trigger_ToggleAutofillVriskMeter", "AutofillVriskMeter"},
                                                         {"Action_ToggleDebugHUD", "debugHUDOff"},
                                                         {"Trigger_DEV_ToggleTouchRendering", "TouchRenderingEnabled"},
                                                         {"Trigger_SkipVideoAds", "skipRewardedVideo"}};
    for (const auto& [operation, flag] : flips) {
        MenuDebug::Instance()->GetObject().Send(operation);
        EXPECT_EQ(Shown(flag), "True") << operation;
    }
    EXPECT_FALSE(HudDisplay::DisplayDebugHud());
    MenuDebug::Instance()->Trigger_DEV_ListPropertiesInDebugConsole();
    const auto warned = [] {
        const ExpectedErrors log;
        MenuDebug::Instance()->Trigger_DEV_ResetGCAchievements();
        return log.OtherLines();
    };
    EXPECT_THAT(warned(), SizeIs(1)) << "this platform cannot";

    DialogStack::ShowDialog("Quit Confirmation Dialog");
    EXPECT_FALSE(Shows("Device")) << "it would cover the dialog";
    Input::PutFingerDown(/*source=*/7, {0.5f, 0.3f});
    RunFrames(2);
    SavePicture("debug-touches");
    Input::LiftFinger(7);
    DialogStack::HideDialog();
    Play("tap Player \n tap Delete save \n tap Really?");
    EXPECT_TRUE(RunUntilEvent("VriskServerAccountDeleted"));
}

TEST_F(Tools, CheatsAndChosenOpponentsHoldInTheNextRun) {
    ASSERT_TRUE(BootForDevelopment());
    m_events->Clear();
    OpenDebugPage();
    Play("tap Invincible \n tap No HUD");
    EXPECT_EQ(m_events->Count("ResetTrackState"), 0);
    Play("tap None \n tap Hexmor \n 1 tap None \n tap SweetDrubo \n 2 key Escape");
    EXPECT_EQ(m_events->Count("ResetTrackState"), 2);
    EXPECT_EQ(BossContentManager::Instance()->GetForceDebugBossIdentifier(),
              BossContentManager::BossIdentifiers::Hexmor);

    ASSERT_TRUE(PressPlay());
    bool metEnemy = false;
    const auto hasDancedAndMetEnemy = [&] {
        if (Clock::Frame() % 60 == 0) metEnemy |= bool(Scene::FindByName("drubo_sweet(Clone)"));
        return m_events->Has("SpringGestureSuccess") && metEnemy;
    };
    EXPECT_TRUE(RunUntil(hasDancedAndMetEnemy, 240)) << "nobody steers";
    EXPECT_FALSE(m_events->Has("OnZoltDeath"));

    RunSeconds(8);
    Play("key F1 \n tap Info \n tap Where is \n tap Open \n tap Debug page");
    EXPECT_EQ(AppModes::GetMode(), AppMode::PauseMenu);
    EXPECT_TRUE(Shows("Invincible"));
    EXPECT_FALSE(Shows("Hexmor")) << "a run would not survive a new track";
    Play("tap Close");
    EXPECT_TRUE(ReachPage(MenuEnums::menu_pause));
}

TEST_F(Tools, TheConnectionTestAlwaysGivesItsButtonBack) {
    ASSERT_TRUE(BootForDevelopment());
    Play("key F1 \n tap Server \n tap Connection test");
    const auto tests = Scene::FindFirst<VriskServerDebugTests>();
    EXPECT_FALSE(Shows("Connection test"));
    Play("tap Close \n key F1 \n tap Connection test");
    ASSERT_TRUE(RunUntil([&] { return tests->DebugLog().contains("Stopping"); }));
    EXPECT_THAT(SplitLines(tests->DebugLog()), Contains(testing::EndsWith(": Success!")).Times(25));

    SettingBase::SetByName("game-server", "").value();
    tests->Event_OnConnectionTestClicked();
    ASSERT_TRUE(RunUntil([&] { return tests->DebugLog().contains("Stopping"); }));
    EXPECT_THAT(SplitLines(tests->DebugLog()), SizeIs(28));
    EXPECT_THAT(SplitLines(tests->DebugLog()), Contains(HasSubstr(": Failure. [status: ")).Times(25));
}

TEST_F(Tools, TheLoginDialogRemembersItsServerAndWaitsForWhoTypes) {
    ASSERT_TRUE(BootForDevelopment());
    EXPECT_FALSE(Dialog_DebugVriskServerLogin::Display());
    // Set the list of servers by hand: in tests, no gatekeeper answers.
    const auto& answer = ProcessManager::GetSystem<VriskServer>()->GetGatekeeper().ConnectionResult();
    const_cast<Gatekeeper::Connection&>(answer.value()).servers = {{"Live", false, "https://live.invalid/", "LIVE"},
                                                                   {"Stage", false, "https://stage.invalid/", "STAGE"},
                                                                   {"Dev", true, "https://dev.invalid/", "DEV"}};
    ServerIdentifiers::OverrideStoredLocalSavedAccountId("tester", "STAGE");
    const auto isClosed = [] { return !DialogStack::IsDialogShown(); };

    ASSERT_TRUE(Dialog_DebugVriskServerLogin::Display());
    Play("3.5 tap Stage");
    EXPECT_FALSE(RunUntil(isClosed, 9.9));
    EXPECT_TRUE(RunUntil(isClosed, 1.2));
    EXPECT_EQ(Preferences::GetText("DEV_SAVED_SERVER_URL"), "https://stage.invalid/");

    Dialog_DebugVriskServerLogin::Display();
    Play("1 tap Account");
    EXPECT_EQ(DialogStack::CurrentDialog()->GetObject().FindBelow<InputField>()->GetText(),
              ServerIdentifiers::DigestOf("tester"));
    EXPECT_FALSE(RunUntil(isClosed, 20));
    SavePicture("debug-login");
}

TEST_F(Tools, WaterAndPictureFollowTheDevice) {
    using enum SceneLoader::WaterType;
    const struct {
        const char* device;
        SceneLoader::WaterType water;
        int quality;
    } cases[] = {{"graphics-version=3.2", highEnd, 2}, {"graphics-version=3.0", medEnd, 1}, {"memory=256", lowEnd, 0}};
    for (const auto& wanted : cases) {
        SCOPED_TRACE(wanted.device);
        ASSERT_TRUE(Boot({"--set", wanted.device}));
        EXPECT_EQ(SceneLoader::GetCurrentWaterType(), wanted.water);
        EXPECT_EQ(Screen::QualityLevel(), wanted.quality);
    }
}

}
