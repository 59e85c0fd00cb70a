#include "app/loading/LoadingScreen.h"
#include "common/AppModes.h"
#include "common/bundles/Hosts.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/StringTable.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "engine/device/Screen.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/LocalAnswers.h"
#include "engine/io/Paths.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "progress/stats/PlayerStats.h"
#include "services/consent/LegalHost.h"
#include "services/consent/VriskLegalPlugin.h"
#include "services/platform/PublisherSdk.h"
#include "services/platform/ServiceSettings.h"
#include "services/server/home/HomeServer.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"
#include "support/BootedGameTest.h"
#include <filesystem>

using testing::ElementsAre;
using Login = ServiceSettings::Login;

namespace {

using BootTest = BootedGameTest;

constexpr double longestBoot = 12; // seconds

std::string SavePath() { return Paths::Join(Folders::Data(), "save.txt"); }

std::vector<std::string> AllHosts() {
    return {Hosts::contentNetwork(), Hosts::timeHost(), std::string(LegalHost::address),
            std::string(HomeServer::address)};
}

void Silence(std::string_view host) {
    AnswerLocally(host, [](const LocalRequest&) { return std::nullopt; });
}

void SilenceAllHosts() { std::ranges::for_each(AllHosts(), &Silence); }

void PromiseASilentCountryIndex() {
    AnswerLocally(LegalHost::versionFile,
                  [](const LocalRequest&) { return HttpResponse{.code = 200, .body = R"({"L":1,"C":2,"A":1})"}; });
    Silence(LegalHost::countryIndex);
}

void ForgetTheAge() { Files::Write(VriskLegalPlugin::GetSaveFilePath(), R"({"m_playerAge":0})").value(); }

void AnswerAllWithAWebPage() {
    for (const std::string& host : AllHosts())
        AnswerLocally(host, [](const LocalRequest&) { return HttpResponse{.code = 200, .body = "<html>"}; });
}

// Simulates a server that sends this save right after the login, as the cloud save does.
struct ServerWithASave : Tracked {
    static void Open(std::string text) {
        ServerWithASave& server = Shared<ServerWithASave>();
        server.save = std::move(text);
        EventDispatch::RegisterInterest("VriskServerConnectionAttempt", &server, &ServerWithASave::Send);
    }
    void Send(const VriskServerConnectionInfo&) const {
        PropertyStore::ProcessSaveString(save);
        EXPECT_EQ(PropertyStore::GetActiveProperties().GetBool("FromServer"), save.starts_with("-3"));
    }

    std::string save;
};

struct FailingListener : Tracked {
    static void SignOn() {
        LoadEvent::RegisterInterest(&Shared<FailingListener>(), &FailingListener::Load);
        EventDispatch::RegisterInterest("OnGameDataSaveRequest", &Shared<FailingListener>(), &FailingListener::Fail);
    }
    void Load(const ActiveProperties&) const { Fail(); }
    void Fail() const { throw std::runtime_error("out of order"); }
};

void ForgetAllAddresses() {
    Hosts::contentNetwork.Set("");
    Hosts::timeHost.Set("");
}

void DamageTextCache() {
    Files::Write(StringTable::GetCachePathVersion(Languages::EnglishUK), "99.0").value();
    Files::Write(StringTable::GetCachePath(Languages::EnglishUK), "\xFF\xFF\xFF\x7Fno texts").value();
}

struct Mishap {
    friend void PrintTo(const Mishap& mishap, std::ostream* out) { *out << mishap.name; }

    const char* name;
    void (*prepare)();
    bool logsErrors = false;
    double timeOuts = 0; // seconds by which the boot may take longer
};

class BootMishapTest : public BootedGameTest, public testing::WithParamInterface<Mishap> {};

}

TEST_F(BootTest, ReachesTheMenuFromAnEmptyDataFolder) {
    ASSERT_TRUE(Boot());
    EXPECT_LT(Clock::Time(), longestBoot);
    EXPECT_THAT(m_events->Lines({"OnGameDataLoaded"}), testing::SizeIs(1));
    EXPECT_THAT(m_events->Lines({"DisableGameState", "OnTransitionStarted", "ResetTrackState", "ResetGameState",
                                 "OnAllAssetsLoaded", "OnLoadingScreenTransitionedOut", "StartGameState",
                                 "OnTransitionFinished", "MainMenuActive"}),
                ElementsAre("DisableGameState", "OnTransitionStarted", "ResetTrackState", "ResetGameState Menu",
                            "OnAllAssetsLoaded", "OnLoadingScreenTransitionedOut", "StartGameState Menu",
                            "OnTransitionFinished", "MainMenuActive"));
    EXPECT_TRUE(TimeValidation::TrustedTime());
    EXPECT_TRUE(Files::Exists(SavePath()));

    Play("tap PlayButton");
    EXPECT_TRUE(RunUntilEvent("OnNewGameStarted"));
}

TEST_F(BootTest, WhatWasEarnedSinceTheLastSaveSurvivesQuitting) {
    ASSERT_TRUE(Boot());
    RunFrames(2);
    PlayerStats::SetStat(PlayerStats::StatNames::Rolls_Total, 7);
    ASSERT_TRUE(Boot());
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::Rolls_Total), 7);
}

TEST_F(BootTest, WaitsForTheLoginAndOffersItAgainAfterEachError) {
    Launch({"--set", "login=Error"});
    RunSeconds(10);
    Play("tap LoginAgain");
    RunSeconds(1);
    EXPECT_FALSE(AppModes::IsAvailable());

    ServiceSettings::login.Set(Login::Success);
    Play("tap LoginAgain");
    RunFrames(2);
    EXPECT_FALSE(Scene::FindByName("LoginAgain"));
    EXPECT_TRUE(ReachMenu());
}

TEST_F(BootTest, WaitsForWhoeverReadsTheAgePage) {
    Launch();
    ASSERT_TRUE(RunUntil([] { return Scene::FindByName("AgeButton") && AppModes::IsAvailable(); }));
    RunSeconds(0.6);
    Play("tap AgeButton");
    EXPECT_FALSE(RunUntilEvent("MainMenuActive", 10));
    Play("tap AgePage/Panel/Close");
    EXPECT_TRUE(ReachMenu());
}

TEST_F(BootTest, ANarrowScreenCropsThePictureButNoText) {
    for (const std::string_view language : {"English", "ChineseSimplified"})
        for (const std::string_view size : {"144x320", "120x160", "320x180"}) {
            SCOPED_TRACE(fmt::format("{} {}", language, size));
            Launch({"--size", std::string(size), "--set", fmt::format("language={}", language)});
            ASSERT_TRUE(RunUntil([] { return bool(Scene::FindByName("AgeButton")); }));
            RunSeconds(0.5);
            const auto texts = Scene::FindFirst<LoadingScreen>()->GetObject().FindAllBelow<Text>();
            EXPECT_GE(texts.size(), 5);
            for (const Ref<Text> text : texts) {
                const Rect box = Rectangle::Of(*text).ScreenBounds();
                const bool isInside = box.x >= 0 && box.XMax() <= Screen::Width();
                EXPECT_TRUE(isInside && text->Fits()) << text->GetObject().Path();
            }
        }
}

TEST_F(BootTest, ALogoutQuitsOnceItsTipIsClosed) {
    ASSERT_TRUE(Boot());
    PublisherSdk::LogOut();
    RunSeconds(2);
    ASSERT_FALSE(m_game->HasQuit());
    EXPECT_EQ(DialogStack::GetDialogShown(), "s_dialog_tip_exit");
    EXPECT_FALSE(ScreenBlockController::Instance()->IsBlocked());

    DialogStack::HideDialog();
    EXPECT_TRUE(RunUntil([&] { return m_game->HasQuit(); }));
    m_game.reset();
}

TEST_F(BootTest, CanBeLeftAtAnyMoment) {
    for (int frames = 1; frames < 500; frames += frames < 170 ? 56 : 23) {
        Launch();
        RunFrames(frames);
        Quit();
    }
    EXPECT_TRUE(Boot());
}

TEST_P(BootMishapTest, StillReachesTheMenu) {
    Launch();
    GetParam().prepare();
    std::optional<ExpectedErrors> errors;
    if (GetParam().logsErrors) errors.emplace();

    EXPECT_TRUE(ReachMenu());
    EXPECT_LT(Clock::Time(), longestBoot + GetParam().timeOuts);
    EXPECT_NE(StringTable::GetString("BUTTON_PLAY"_text), "");
    if (errors) EXPECT_FALSE(errors->Texts().empty());
    Quit();
}

INSTANTIATE_TEST_SUITE_P(
    Boot, BootMishapTest,
    testing::Values(Mishap{"SilentLegalHost", [] { Silence(LegalHost::address); }, false, 4},
                    Mishap{"SilentCountryIndex", &PromiseASilentCountryIndex, false, 5},
                    Mishap{"SilentServer", [] { Silence(HomeServer::address); }, true, 10},
                    Mishap{"SilentHosts", &SilenceAllHosts, true, 14}, Mishap{"RecordWithoutAnAge", &ForgetTheAge},
                    Mishap{"NoAddresses", &ForgetAllAddresses}, Mishap{"DamagedTextCache", &DamageTextCache},
                    Mishap{"DamagedSave", [] { Files::Write(SavePath(), "no save").value(); }, true},
                    Mishap{"WebPageFromAllHosts", &AnswerAllWithAWebPage, true},
                    Mishap{"ServerWithASave", [] { ServerWithASave::Open("-3\n1\nFromServer\nTrue\n0\n"); }},
                    Mishap{"ServerWithABrokenSave", [] { ServerWithASave::Open("<html>"); }, true},
                    Mishap{"FailingListener", &FailingListener::SignOn, true}),
    testing::PrintToStringParamName());
