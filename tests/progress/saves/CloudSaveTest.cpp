#include "common/messages/MessageJson.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "engine/io/Crypto.h"
#include "progress/saves/SaveGameTools.h"
#include "services/server/DeviceTest.h"
#include <random>

namespace {

using enum MoodyServer::Mood;
using testing::HasSubstr;
using testing::StartsWith;

class CloudSaveTest : public DeviceTest {
protected:
    CloudSaveTest() : DeviceTest(&SaveGameTools::CompareActiveVsCloudProperties) {}

    std::vector<std::string> OldSavesOf(std::string_view device) const {
        return Files::List(m_devices / fmt::format("{}/old-saves", device)).value();
    }

    // The phone has 1000 rings and 3 star rings, and the tablet has got them from the server.
    void ShareProgress() {
        SwitchOn();
        Earn(rings, 1000);
        Earn(starRings, 3);
        Boot();
        SwitchOn("tablet");
        Earn(starRings, 5); // as every new game has
        Boot("tablet");
        ASSERT_EQ(Has(rings), 1000);
    }
};

TEST_F(CloudSaveTest, TheFirstLoginKeepsTheProgressAndASecondDeviceGetsItUnasked) {
    ShareProgress();
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(Has(starRings), 3);

    ASSERT_EQ(m_server.requests.size(), 3u);
    const LocalRequest &login = m_server.requests[0], &upload = m_server.requests[1];
    EXPECT_THAT(
        *login.body,
        testing::MatchesRegex(R"(."AccountId":"local", "DeviceId":"[0-9a-f]{32}", "Platform":".+", "Channel":".+".)"));
    EXPECT_EQ(login.headers.at("s"), Crypto::Md5Hex("house" + *login.body));
    EXPECT_THAT(
        *upload.body,
        testing::MatchesRegex(R"(."ClientDataVersion":0, "SaveState":".+", "AccountId":"local", "Platform":".+".)"));
    EXPECT_EQ(SaveState::Encode(std::string(200, 'x')).size(), 272u);
}

TEST_F(CloudSaveTest, ThePlayerIsAskedOnlyIfBothSavesHaveSomethingToLose) {
    const struct {
        const char* name;
        int secondsLater, ringsHere, starRingsThere;
        bool isAsked;
        int rings, starRings;
    } cases[] = {
        {"both have more at the same moment", 0, 500, 2, true, 1500, 3},
        {"both have more", 3, 500, 2, true, 1500, 3},
        {"only this one has more", 3, 500, 0, false, 1500, 3},
        {"only the copy has more", 3, 0, 2, false, 1000, 5},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        ServiceSettings::openId.Set(one.name);
        Files::DeleteFolder(m_devices.Path()).value();
        ShareProgress();
        Earn(starRings, one.starRingsThere);
        Clock::SetDeviceMilliseconds((Has(CloudSave::SaveFileSyncedTime) + one.secondsLater) * std::int64_t(1000));
        Sync();

        SwitchOn("phone");
        Earn(rings, one.ringsHere);
        Boot("phone");
        EXPECT_EQ(IsAsked(), one.isAsked);
        EXPECT_EQ(Has(rings), one.rings);
        EXPECT_EQ(Has(starRings), one.starRings);
    }
}

TEST_F(CloudSaveTest, OnTheWayHomeNoOlderSaveReplacesWhatAnotherDeviceHasUploadedMeanwhile) {
    ShareProgress();
    PropertyList phone = PropertyStore::GetActiveProperties().properties;
    phone.Set(rings, "1300");
    std::string text;
    SaveText::Write(phone, text);
    Files::Write(m_server.FileOf("local"),
                 fmt::format(R"({{"SaveState":"{}", "LastSynced":{}, "ClientDataVersion":{}}})",
                             SaveState::Encode(text), Has(CloudSave::SaveFileSyncedTime) + 1,
                             Has(CloudSave::PropertyClientVersionKey) + 1))
        .value();

    Earn(starRings, 2);
    Sync();
    EXPECT_TRUE(IsAsked());
    EXPECT_EQ(m_server.Kept(rings), "1300");
    Choose(Cloud().UseLocalSave());
    EXPECT_EQ(m_server.Kept(starRings), "5");
}

TEST_F(CloudSaveTest, SwitchedOffByTheTuningNothingGoesUpOrComesDown) {
    ShareProgress();
    for (const char* device : {"phone", "new phone"}) {
        SwitchOn(device);
        Run(Client().Login());
        auto& switches = const_cast<GameData_CloudSave&>(Client().GetGameData().CloudSave());
        switches.saveToCloud = switches.loadFromCloud = false;
        const int before = Has(rings);
        m_server.requests.clear();
        Sync();
        EXPECT_THAT(m_server.requests, testing::IsEmpty()) << device;
        EXPECT_EQ(Has(rings), before) << device;
    }
}

TEST_F(CloudSaveTest, WhatWasPlayedOfflineOnANewDeviceIsNotReplacedUnasked) {
    ShareProgress();
    SwitchOn("laptop");
    Earn(rings, 1200);
    Boot("laptop");
    EXPECT_TRUE(IsAsked());
    EXPECT_EQ(Has(rings), 1200);
}

TEST_F(CloudSaveTest, NoOlderCopyComesBackWhileUploadsFail) {
    const ExpectedErrors errors;
    for (const auto mood : {Unreachable, StoresAndSaysNothing, Fails, CutsItsReply}) {
        ServiceSettings::openId.Set(std::to_string(int(mood)));
        Files::DeleteFolder(m_devices.Path()).value();
        m_server.others = Well;
        ShareProgress();
        m_server.others = mood;
        for (int spent = 100; spent <= 300; spent += 100) {
            Sync();
            Earn(rings, -100); // which makes every copy look richer
            Boot("tablet");
            EXPECT_EQ(Has(rings), 1000 - spent) << int(mood);
        }
    }
}

TEST_F(CloudSaveTest, TheLateReplyOfAnEarlierLoginBringsNothingBack) {
    ShareProgress();
    const auto record = JSONSerializer::DecodeObject(Files::Read(m_server.FileOf("local")).value());
    GameServerAPI::LoginResult late = MessageJson::DecodeJson<GameServerAPI::LoginResult>(*record).value();
    late.accountId = "local";
    Earn(rings, -100);
    Clock::SetDeviceMilliseconds(Clock::DeviceMilliseconds() + 60'000);
    Sync();
    Client().FinaliseLogin({late, "DEV"});
    Sync();
    EXPECT_EQ(Has(rings), 900);
    EXPECT_EQ(m_server.Kept(rings), "900");
}

TEST_F(CloudSaveTest, AnEnforcedCopyIsAppliedOnceEvenIfTheServerNeverHearsOfIt) {
    const ExpectedErrors errors;
    ShareProgress();
    Earn(rings, 5000);
    m_server.Edit("local", R"("EnforceServerSave":true)");
    m_server.others = Fails;
    Boot("tablet");
    EXPECT_EQ(Has(rings), 1000);

    Earn(rings, 20);
    Sync();
    Boot("tablet");
    EXPECT_EQ(Has(rings), 1020);
}

TEST_F(CloudSaveTest, WhatAnEnforcedEmptySaveHasReplacedCanBePutBack) {
    ShareProgress();
    const std::string record = fmt::format(R"({{"SaveState":"{}", "LastSynced":{}, "EnforceServerSave":true}})",
                                           SaveState::Encode("-3\n0\n0\n"), Has(CloudSave::SaveFileSyncedTime) + 9);
    Files::Write(m_server.FileOf("local"), record).value();
    Boot("tablet");
    EXPECT_EQ(Has(rings), 0);

    Files::Copy(OldSavesOf("tablet").back(), SaveFile::Path()).value();
    Boot("tablet");
    EXPECT_EQ(Has(rings), 1000);
    EXPECT_EQ(m_server.Kept(rings), "1000");
}

TEST_F(CloudSaveTest, ASaveFromSomebodyElseNamesNoFileOutsideTheFolderOfThePlayers) {
    for (const char* key : {"../../notes", "..", "/notes", "F5DDAF0CA7929578B408C909429F68F2"}) {
        Files::Write(m_devices / "notes.txt", "mine").value();
        ShareProgress();
        PropertyStore::Store(CloudSave::PropertyPlayerKey, key);
        PropertyStore::Store(CloudSave::PropertyUserAccountKey, "somebody else");
        PropertyStore::QuietSaveToFile();
        Boot("tablet");
        EXPECT_EQ(Files::Read(m_devices / "notes.txt").value(), "mine");
        EXPECT_EQ(Files::List(m_devices / "tablet/players").value().size(), 1u) << key;
        Files::DeleteFolder(m_devices.Path()).value();
    }
}

TEST_F(CloudSaveTest, EachPlayerKeepsHisGameWhateverTheServerSaysToTheUpload) {
    const ExpectedErrors errors;
    for (const HttpResponse& answer : std::initializer_list<HttpResponse>{
             {.code = 401}, {.code = 403}, {.code = 404}, {.code = 440}, {.code = 200, .body = R"({"SyncTime":0})"}}) {
        SCOPED_TRACE(answer.code);
        const auto bootAs = [&](std::string_view player) {
            ServiceSettings::openId.Set(fmt::format("{}-{}", player, answer.code));
            Boot("tablet");
        };
        Files::DeleteFolder(m_devices.Path()).value();
        ServiceSettings::openId.Set(fmt::format("first-{}", answer.code));
        ShareProgress();
        Earn(rings, 1);

        m_server.uploadAnswer = answer;
        bootAs("second");
        EXPECT_EQ(Has(rings), 0);
        Earn(rings, 7);

        m_server.logins = Unreachable;
        bootAs("first");
        EXPECT_EQ(Has(rings), 1001);
        bootAs("second");
        EXPECT_EQ(Has(rings), 7);

        m_server.uploadAnswer.reset();
        m_server.logins = Well;
        bootAs("second");
        RunFrames(4);
        EXPECT_EQ(m_server.Kept(rings, fmt::format("first-{}", answer.code)), "1001");
        EXPECT_EQ(m_server.Kept(rings, fmt::format("second-{}", answer.code)), "7");

        CloudSave::DeleteKeptSave();
        EXPECT_EQ(Files::List(m_devices / "tablet/players").value().size(), 1u);
    }
}

TEST_F(CloudSaveTest, WhatIsLeftOfAnotherPlayersGameNeverGoesUpInThePlaceOfHisCopy) {
    const ExpectedErrors errors;
    ShareProgress();
    m_server.logins = Unreachable;
    ServiceSettings::openId.Set("guest");
    Boot("tablet");
    const std::string file = Files::List(m_devices / "tablet/players").value().front();
    const std::string damaged = ReplaceAll(Files::Read(file).value(), "Banked Rings Total\n1000\n", "");
    Files::Write(file, damaged).value();

    m_server.logins = Well;
    Boot("tablet");
    RunFrames(4);
    EXPECT_EQ(m_server.Kept(rings), "1000");
    EXPECT_EQ(Files::Read(OldSavesOf("tablet").back()).value(), damaged);
    ServiceSettings::openId.Set("local");
    Boot("tablet");
    EXPECT_EQ(Has(rings), 1000);
}

TEST_F(CloudSaveTest, AServerMayNameItsAccountsInItsOwnWay) {
    m_server.hasOwnNames = true;
    ShareProgress();
    Earn(rings, 50);
    Sync();
    Boot("phone");
    EXPECT_EQ(Has(rings), 1050);
    EXPECT_EQ(m_server.Kept(rings), "1050");
}

TEST_F(CloudSaveTest, AnOldSaveThatNamesOnlyTheHomeServersAccountGoesUpToARealServerToo) {
    ShareProgress();
    PropertyStore::Remove(CloudSave::PropertyPlayerKey);
    Earn(rings, 50);
    m_server.hasOwnNames = true;
    Boot("tablet");
    EXPECT_EQ(Has(rings), 1050);
    EXPECT_EQ(m_server.Kept(rings), "1050");
}

TEST_F(CloudSaveTest, ACopyThatNamesAnotherAccountNeverGoesUpUnderThatOne) {
    ShareProgress();
    Files::Copy(m_server.FileOf("local"), m_server.FileOf("guest")).value();
    ServiceSettings::openId.Set("guest");
    Boot("laptop");
    Earn(rings, 5);
    Boot("laptop");
    EXPECT_EQ(m_server.Kept(rings, "guest"), "1005");
    EXPECT_EQ(m_server.Kept(rings, "local"), "1000");
}

TEST_F(CloudSaveTest, AnUnreadableCopyIsOverwrittenOnlyByASaveOfItsOwnAccount) {
    ShareProgress();
    const std::string cutSave = SaveState::Encode("-3\n2\nBanked Rings Total\n7\n");
    for (const std::string& state :
         {std::string("no Base64"), Crypto::ToBase64("\x7f-3"), SaveState::Encode("hello"), cutSave}) {
        const ExpectedErrors errors;
        const std::string record = fmt::format(R"({{"SaveState":"{}", "LastSynced":5}})", state);
        Files::Write(m_server.FileOf("local"), record).value();
        Boot("laptop");
        EXPECT_EQ(Files::Read(m_server.FileOf("local")).value(), record);
        EXPECT_EQ(Has(rings), 0);
        Boot("phone");
        EXPECT_EQ(m_server.Kept(rings), "1000");
        EXPECT_THAT(errors.Texts(), testing::Each(HasSubstr("cannot be read")));
    }
}

TEST_F(CloudSaveTest, ACopyThatCannotBeWeighedIsPutAsideBeforeOursReplacesIt) {
    const std::string richer = "-3\n1\nBanked Rings Total\n9000\n0\n";
    const std::pair<std::string, std::string> cases[] = {
        {R"({"SaveState":"no Base64", "LastSynced":5})", "no Base64"},
        {fmt::format(R"({{"SaveState":"{}"}})", SaveState::Encode(richer)), "9000"},
    };
    ShareProgress();
    for (const auto& [record, kept] : cases) {
        const ExpectedErrors errors;
        Files::Write(m_server.FileOf("local"), record).value();
        Boot("phone");
        EXPECT_EQ(m_server.Kept(rings), "1000");
        EXPECT_THAT(Files::Read(OldSavesOf("phone").back()).value(), HasSubstr(kept));
    }
}

TEST_F(CloudSaveTest, AtHomeAnEditedSaveHoldsAndADeletedOneComesBackWhateverTheClockSays) {
    constexpr int year = 365 * 24 * 3600;
    ShareProgress();
    for (const int jump : {year, -2 * year}) {
        Earn(rings, -100);
        const int edited = Has(rings);
        Boot("tablet", jump);
        EXPECT_EQ(Has(rings), edited);

        Files::Delete(SaveFile::Path()).value();
        Boot("tablet", -jump);
        EXPECT_EQ(Has(rings), edited);
    }
    Files::Write(m_server.FileOf("local"), "damaged").value();
    Boot("tablet");
    EXPECT_EQ(m_server.Kept(rings), "800");
    EXPECT_EQ(Files::Read(OldSavesOf("tablet").back()).value(), "damaged");
}

TEST_F(CloudSaveTest, WhatIsLeftOfADamagedSaveNeverGoesUpInThePlaceOfItsBackup) {
    const ExpectedErrors errors;
    for (const int ringsSinceBackup : {0, 50}) {
        ServiceSettings::openId.Set(ToText(ringsSinceBackup));
        Files::DeleteFolder(m_devices.Path()).value();
        ShareProgress();
        Earn(runs, 1);
        Earn("Keepsake", 1);
        Sync();
        Earn(rings, ringsSinceBackup);
        const std::string whole = Files::Read(SaveFile::Path()).value();
        Files::Write(SaveFile::Path(), whole.substr(0, whole.find("Keepsake"))).value();
        SaveFile::DeleteCopies();

        SwitchOn("tablet"); // and saved without a login
        PropertyStore::QuietSaveToFile();
        Boot("tablet");
        EXPECT_EQ(m_server.Kept("Keepsake", ServiceSettings::openId()), "1");
        EXPECT_EQ(IsAsked(), ringsSinceBackup > 0);
        EXPECT_EQ(Has("Keepsake"), IsAsked() ? 0 : 1);
    }
}

TEST_F(CloudSaveTest, ASaveFromBeforeThereWereAccountsIsNotReplacedByANewGameWithMoreStarRings) {
    SwitchOn("fresh");
    Earn(starRings, 5);
    Boot("fresh");
    SwitchOn("veteran");
    Earn(runs, 300);
    Boot("veteran");
    EXPECT_TRUE(IsAsked());
    EXPECT_EQ(Has(runs), 300);
}

TEST_F(CloudSaveTest, SavesAreWeighedInGoldRings) {
    using Save = std::map<std::string, std::string, std::less<>>;
    const std::string revives = fmt::format(R"({{"m_data":[{}]}})", 2 << 9 | int(PowerUpType::FreeRevive));
    const struct {
        Save local, cloud;
        const char* verdict;
    } cases[] = {
        {{{"Banked Rings Total", "1500"}, {"Star Rings Total", "3"}},
         {{"Banked Rings Total", "1000"}, {"Star Rings Total", "5"}},
         "GoldRings 500 / Prismors 400 / ask Source1"},
        {{{"GemTotalProperty", "many"}}, {{"GemTotalProperty", "10"}}, "/ Gems 330 / take Source2"},
        {{}, {}, "/ / take Source1"},
        {{{"Banked Rings Total", "9"}}, {{"ScoreTotal", "9"}}, "GoldRings 9 / HighScore 0 / ask Source1"},
        {{{"Banked Rings Total", "9"}},
         {{"MissionsCompleted_Total", "300"}},
         "GoldRings 9 / MissionsCompleted 0 / ask Source1"},
        {{}, {{"NumberOfRuns_Total", "1"}}, "/ Runs 0 / take Source2"},
        {{{"Banked Rings Total", "5"}}, {{"HappinessZone2", "10"}}, "GoldRings 5 / Happiness 0 / ask Source1"},
        {{{"Banked Rings Total", "5"}},
         {{"Star Rings Total", "11000000"}},
         "GoldRings 5 / Prismors 2200000000 / ask Source2"},
        {{{"SharedPowerUpCount", "{"}}, {{"SharedPowerUpCount", revives}}, "/ PowerUpFreeRevive 7960 / take Source2"},
        {{{"CharID_Zolt", R"({"m_flags":1})"}},
         {{"CharID_Zolt", R"({"m_cards":2})"}, {"CharID_Nobody", R"({"m_flags":1})"}},
         "/ CharacterCardsCommon 80 / take Source2"},
    };
    SwitchOn();
    const auto reader = [](const Save& save) {
        return [&save](std::string_view name) { return save.contains(name) ? save.find(name)->second : ""; };
    };
    for (const auto& one : cases) {
        const auto comparison = SaveGameTools::ComparePropertyStores(reader(one.local), reader(one.cloud));
        std::string verdict;
        for (const auto& benefits : {comparison.benefitsSource1, comparison.benefitsSource2}) {
            for (const auto& benefit : benefits)
                verdict += fmt::format("{} {} ", NameOf(benefit.comparisonType), benefit.goldRingValue);
            verdict += "/ ";
        }
        verdict += comparison.autoResolveRecommendedSource ? "take " : "ask ";
        EXPECT_EQ(verdict + ToText(comparison.recommendedSource), one.verdict);
    }
}

// Devices play, sync and are killed at any frame, against a server whose mood changes all the time.
class CloudChaosTest : public DeviceTest, public testing::WithParamInterface<int> {
protected:
    CloudChaosTest() : DeviceTest(&SaveGameTools::CompareActiveVsCloudProperties) {}

    struct Wealth {
        int rings = 0, starRings = 0, runs = 0, happiness = 0;
        bool operator==(const Wealth&) const = default;
    };
    static Wealth Present() { return {Has(rings), Has(starRings), Has(runs), Has(happiness)}; }

    int Roll(int sides) { return int(m_dice() % sides); }
    MoodyServer::Mood AnyMood() { return Roll(2) ? Well : MoodyServer::Mood(1 + Roll(4)); }
    static Routine StartUp() {
        co_await Client().Login();
        co_await Client().SyncCloudSave();
    }

    // One start of a device, up to its death. `play` is called only while nothing else is going on, as in the game.
    void Session(const std::string& device, const std::function<void()>& play) {
        SwitchOn(device, Roll(6));
        Wealth& known = m_known[device];
        Ref<Running> work = QVCoroutine::Start(StartUp());
        for (int frames = Roll(25); frames > 0; --frames) {
            ASSERT_GE(Has(rings), known.rings) << device;
            ASSERT_GE(Has(starRings), known.starRings) << device;
            ASSERT_GE(Has(runs), known.runs) << device;
            ASSERT_GE(Has(happiness), known.happiness) << device;
            m_server.logins = AnyMood();
            m_server.others = AnyMood();
            if (IsAsked() && Roll(2)) {
                ++m_questions;
                DialogStack::HideDialog();
                QVCoroutine::Start(Roll(2) ? Cloud().UseLocalSave() : Cloud().UseCloudSave());
            } else if (!work) {
                play();
                work = QVCoroutine::Start(IsConnected() && Roll(4) ? Client().SyncCloudSave() : Client().Login());
            }
            known = Present();
            RunFrames(1, Roll(3) ? 0.1f : 5);
        }
    }

    const ExpectedErrors m_errors;
    std::mt19937 m_dice{unsigned(GetParam())};
    std::map<std::string, Wealth> m_known;
    int m_questions = 0;
};

TEST_P(CloudChaosTest, TwoDevicesLoseNothingButByChoiceAndEndUpAlike) {
    for (int session = 0; session < 60; ++session) {
        const int pastime = Roll(3);
        const auto play = [&] {
            if (pastime == 0) return Earn(rings, 137);
            if (pastime == 1 && Has(rings) >= 50) { // building makes a save poorer
                Earn(rings, -50);
                return Earn(happiness, 1);
            }
            Earn(runs, 1);
            Earn(starRings, 1);
        };
        ASSERT_NO_FATAL_FAILURE(Session(Roll(2) ? "phone" : "tablet", play));
    }
    EXPECT_GT(m_questions, 0);

    m_server.logins = m_server.others = Well;
    for (const char* device : {"phone", "tablet", "phone"}) {
        Boot(device);
        if (IsAsked()) Choose(Cloud().UseCloudSave());
        m_known[device] = Present();
    }
    EXPECT_EQ(m_known["phone"], m_known["tablet"]);
    EXPECT_THAT(m_errors.Texts(), testing::Each(StartsWith("[https://")));
}

TEST_P(CloudChaosTest, OneDeviceIsNeverAskedAndNeverGetsBackWhatItHasSpent) {
    int purse = 0;
    for (int session = 0; session < 40; ++session) {
        Session("phone", [&] {
            const int amount = Roll(2) ? 100 : -std::min(purse, 70);
            Earn(rings, amount);
            purse += amount;
        });
        ASSERT_EQ(Has(rings), purse);
    }
    EXPECT_EQ(m_questions, 0);
}

INSTANTIATE_TEST_SUITE_P(Seeds, CloudChaosTest, testing::Range(1, 4));

}
