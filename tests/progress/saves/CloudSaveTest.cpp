/*
 * Plays one game on several simulated devices that share a server, and checks which save survives
 * when logins, uploads and comparisons meet failures, clock jumps, damaged files or other
 * accounts. A test switches a device on, changes its properties, then boots or syncs it, and looks
 * at the device's values, the server's copy and whether the player is asked to choose. The device
 * switched on last is the one that Earn, Has and Sync work on, so the order of these calls
 * matters. The last tests replace the fixed stories by random sessions with repeatable seeds.
 */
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

// Hands the fixture the comparison from SaveGameTools, so that the tests cover the decision
// between two saves along with the transport.
class ComparedDevices : public DeviceTest {
protected:
    ComparedDevices() : DeviceTest(&SaveGameTools::CompareActiveVsCloudProperties) {}

    // Counts a run even if it earned no rings, which is enough to make two saves differ.
    static void PlayARun(int ringsEarned) {
        Earn(runs, 1);
        Earn(rings, ringsEarned);
    }
};

class CloudSaveTest : public ComparedDevices {
protected:
    // Gives the phone 1000 rings and 3 star rings. The tablet gets them from the server.
    void ShareProgress() {
        // The phone must upload before the tablet boots, or there would be nothing to fetch. The
        // tablet is left switched on, so whatever a test does next happens there.
        SwitchOn();
        Earn(rings, 1000);
        Earn(starRings, 3);
        Boot();
        SwitchOn("tablet");
        Earn(starRings, 5); // every new game starts with 5
        Boot("tablet");
        ASSERT_EQ(Has(rings), 1000);
    }
};

TEST_F(CloudSaveTest, TheFirstLoginKeepsTheProgressAndASecondDeviceGetsItUnasked) {
    ShareProgress();
    EXPECT_FALSE(IsAsked());
    // The tablet's 5 star rings gave way to the 3 of the phone without a question, so the gift of
    // a new game doesn't count as progress.
    EXPECT_EQ(Has(starRings), 3);

    // The phone sends a login and an upload. The tablet sends only its login, whose reply already
    // carries the save, and has nothing to upload.
    ASSERT_EQ(m_server.requests.size(), 3u);
    const LocalRequest &login = m_server.requests[0], &upload = m_server.requests[1];
    EXPECT_THAT(
        *login.body,
        testing::MatchesRegex(R"(."AccountId":"local", "DeviceId":"[0-9a-f]{32}", "Platform":".+", "Channel":".+".)"));
    // The signature covers the exact text of the body, so even a different space in the JSON would
    // change it.
    EXPECT_EQ(login.headers.at("s"), Crypto::Md5Hex("house" + *login.body));
    EXPECT_THAT(
        *upload.body,
        testing::MatchesRegex(R"(."ClientDataVersion":0, "SaveState":".+", "AccountId":"local", "Platform":".+".)"));
    // 200 bytes alone would take 268 characters in Base64. 272 characters hold 202 to 204 bytes,
    // so the encoding adds a few bytes and doesn't shrink even this repetitive text.
    EXPECT_EQ(SaveState::Encode(std::string(200, 'x')).size(), 272u);
}

TEST_F(CloudSaveTest, ASaveGivesWayInSilenceOnlyIfNothingOfItIsLost) {
    using Play = std::function<void()>;
    const auto earn = [](std::string_view property, int amount) { return [=] { Earn(property, amount); }; };
    const auto put = [](std::string_view property, std::string_view text) {
        return [=] {
            PropertyStore::Store(property, text);
            Earn(rings, 0);
        };
    };
    const auto run = [](int ringsEarned) { return [=] { PlayARun(ringsEarned); }; };
    const Play nothing = [] {};
    // Leaves 100 rings and 1 star ring of the shared 1000 and 3. The phone then has a hero and the
    // tablet more money, so neither save covers the other.
    const Play unlockHero = [] {
        Earn(rings, -900);
        PropertyStore::Store("CharID_Ottel", R"({"m_flags":1})");
        Earn(starRings, -2);
    };
    // A question is due even if only the phone has played, when its lead is just points or a run
    // without rings. Equal gifts raise none: both devices then have 1050 rings.
    const struct {
        const char* name;
        Play first, second; // `first` is played on the phone, which logs in first, and `second` on the tablet
        bool isAsked;
    } cases[] = {
        {"the second was merely opened", run(500), nothing, false},
        {"the first was merely opened", nothing, run(500), false},
        {"the same gift was taken twice", earn(rings, 50), earn(rings, 50), false},
        {"rings were spent on a hero", unlockHero, nothing, true},
        {"rings here, star rings there", earn(rings, 50), earn(starRings, 1), true},
        {"only more points in all runs", earn("ScoreTotal", 5), nothing, true},
        {"only a best score", put("Highest Score", "3000000000"), nothing, true},
        {"a run that earned nothing", run(0), nothing, true},
        {"two heroes of one rarity", put("CharID_Scutt", R"({"m_flags":1})"), put("CharID_Brinza", R"({"m_flags":1})"),
         true},
        {"cards of two heroes", put("CharID_Scutt", R"({"m_cards":50})"), put("CharID_Brinza", R"({"m_cards":60})"),
         true},
        {"hearts of two sites", earn("HappinessZone1", 300), earn("HappinessZone2", 301), true},
        {"animals and a mission", earn("TweeloStorageProperty", 500), earn("MissionsCompleted_Total", 1), true},
        {"a hero who is won but not handed over", put("Owed Event Prizes", "Yurra"), earn(rings, 1), true},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        // A new account and an empty device folder keep a case from meeting the saves of the one
        // before.
        ServiceSettings::openId.Set(one.name);
        Files::DeleteFolder(m_devices.Path()).value();
        ShareProgress();
        // The tablet is still on after ShareProgress, so its part is played first but stays
        // offline. The phone then uploads, and the tablet meets that copy when it boots.
        one.second();
        SwitchOn("phone");
        one.first();
        Sync();
        Boot("phone");
        ASSERT_FALSE(IsAsked());

        Boot("tablet");
        EXPECT_EQ(IsAsked(), one.isAsked);
        if (IsAsked()) continue;
        // Without a question both devices must end up alike, whichever save won. If only the
        // tablet earned 500 rings, the phone has to come to 1500 as well.
        const int ringsLeft = Has(rings);
        Boot("phone");
        EXPECT_FALSE(IsAsked());
        EXPECT_EQ(Has(rings), ringsLeft);
    }
}

TEST_F(CloudSaveTest, OnTheWayHomeNoOlderSaveReplacesWhatAnotherDeviceHasUploadedMeanwhile) {
    ShareProgress();
    // Stands in for an upload by the phone that the tablet hasn't heard of: a copy of the shared
    // save with 1300 rings, a sync time 3 seconds later and a version one higher.
    PropertyList phone = PropertyStore::GetActiveProperties().properties;
    phone.Set(rings, "1300");
    std::string text;
    SaveText::Write(phone, text);
    Files::Write(m_server.FileOf("local"),
                 fmt::format(R"({{"SaveState":"{}", "LastSynced":{}, "ClientDataVersion":{}}})",
                             SaveState::Encode(text), Has(CloudSave::SaveFileSyncedTime) + 3,
                             Has(CloudSave::PropertyClientVersionKey) + 1))
        .value();

    // The tablet now has 5 star rings but 1000 rings. Its sync must leave the newer copy alone,
    // and only the next boot brings up the question, as each side leads in something.
    Earn(starRings, 2);
    Sync();
    EXPECT_EQ(m_server.Kept(rings), "1300");
    Boot("tablet");
    EXPECT_TRUE(IsAsked());
    Choose(Cloud().UseLocalSave());
    EXPECT_EQ(m_server.Kept(starRings), "5");
}

TEST_F(CloudSaveTest, SwitchedOffByTheTuningNothingGoesUpOrComesDown) {
    ShareProgress();
    // The tablets's counterpart, the phone, already shares the progress, while the new phone has
    // none and could fetch it. Neither may do so once the switches are off.
    for (const char* device : {"phone", "new phone"}) {
        SwitchOn(device);
        Run(Client().Login());
        // The switches are changed after the login, and the requests of that login are cleared, so
        // the check sees those of Sync alone.
        auto& switches = const_cast<GameData_CloudSave&>(Client().GetGameData().CloudSave());
        switches.saveToCloud = switches.loadFromCloud = false;
        const int before = Has(rings);
        m_server.requests.clear();
        Sync();
        EXPECT_THAT(m_server.requests, testing::IsEmpty()) << device;
        EXPECT_EQ(Has(rings), before) << device;
    }
}

TEST_F(CloudSaveTest, AfterALoginWithoutAnAccountNothingGoesUpOrComesDown) {
    ShareProgress();
    Earn(rings, 70);
    // A default result has no account id. The 70 new rings must stay on the device without
    // reaching the server.
    Client().FinaliseLogin({GameServerAPI::LoginResult(), "DEV"});
    Sync();
    EXPECT_EQ(Has(rings), 1070);
    EXPECT_EQ(m_server.Kept(rings), "1000");
}

// The laptop leads in rings, star rings and runs, yet it is asked, because it has never synced
// with this account. Until there is an answer, both sides keep what they have.
TEST_F(CloudSaveTest, WhatWasPlayedOfflineOnANewDeviceNeitherGivesWayNorWinsUnasked) {
    ShareProgress();
    SwitchOn("laptop");
    PlayARun(1200);
    Earn(starRings, 5);
    Boot("laptop");
    EXPECT_TRUE(IsAsked());
    EXPECT_EQ(Has(rings), 1200);
    EXPECT_EQ(m_server.Kept(rings), "1000");
}

TEST_F(CloudSaveTest, NoOlderCopyComesBackWhileUploadsFail) {
    const ExpectedErrors errors;
    for (const auto mood : {Unreachable, StoresAndSaysNothing, Fails, CutsItsReply}) {
        ServiceSettings::openId.Set(std::to_string(int(mood)));
        Files::DeleteFolder(m_devices.Path()).value();
        // ShareProgress needs working uploads, so the mood of the round before has to be undone
        // first. Logins work throughout, which gives an older copy its chance to come down.
        m_server.others = Well;
        ShareProgress();
        m_server.others = mood;
        // The server may hold a copy that the tablet knows nothing of, if it stored an upload
        // without saying so. Such a copy could have 900 rings when the tablet is down to 800, and
        // mustn't win for being richer.
        for (int spent = 100; spent <= 300; spent += 100) {
            Sync();
            Earn(rings, -100); // spends rings, so every older save has more rings
            Boot("tablet");
            EXPECT_EQ(Has(rings), 1000 - spent) << int(mood);
        }
    }
}

TEST_F(CloudSaveTest, ALateReplyBringsNothingBackButACopyThatTheServerHasRolledBackIsSeen) {
    ShareProgress();
    const std::string earlier = Files::Read(m_server.FileOf("local")).value();
    const auto record = JSONSerializer::DecodeObject(earlier);
    // The server's record is read as a login reply from the moment when the copy with 1000 rings
    // was stored. The later upload of 900 rings makes this reply outdated, so the sync after it
    // must ignore it.
    GameServerAPI::LoginResult late = MessageJson::DecodeJson<GameServerAPI::LoginResult>(*record).value();
    late.accountId = "local";
    late.serverTime = late.lastSynced;
    Earn(rings, -100);
    Clock::SetDeviceMilliseconds(Clock::DeviceMilliseconds() + 60'000);
    Sync();
    Client().FinaliseLogin({late, "DEV"});
    Sync();
    EXPECT_EQ(Has(rings), 900);
    EXPECT_EQ(m_server.Kept(rings), "900");

    // Now the server itself has gone back to the old record, and a fresh login says so. The same
    // 1000 rings are accepted this time, as the reply is no longer older than the upload.
    Files::Write(m_server.FileOf("local"), earlier).value();
    Run(Client().Login());
    Sync();
    EXPECT_EQ(Has(rings), 1000);
}

TEST_F(CloudSaveTest, AServerThatTellsNoTimeCanStillBringTheProgressOfAnotherDevice) {
    ShareProgress();
    Earn(starRings, 1);
    Sync();
    // The reply leaves its server time at the default. A sync time 60 seconds past the last known
    // one has to be enough to recognise the copy as newer.
    const GameServerAPI::LoginResult login{
        .accountId = "local",
        .saveState = SaveState::Encode("-3\n2\nBanked Rings Total\n9000\nStar Rings Total\n9\n0\n"),
        .lastSynced = Has(CloudSave::SaveFileSyncedTime) + 60};
    Client().FinaliseLogin({login, "DEV"});
    Sync();
    EXPECT_EQ(Has(rings), 9000);
}

TEST_F(CloudSaveTest, AnEnforcedCopyIsAppliedOnceEvenIfTheServerNeverHearsOfIt) {
    const ExpectedErrors errors;
    ShareProgress();
    Earn(rings, 5000);
    m_server.Edit("local", R"("EnforceServerSave":true)");
    // With failing uploads the server isn't told that its copy was applied, so the next login
    // enforces it again. The tablet must remember it: 6000 rings drop to 1000 once, and the 20
    // earned later survive.
    m_server.others = Fails;
    Boot("tablet");
    EXPECT_EQ(Has(rings), 1000);

    Earn(rings, 20);
    Sync();
    Boot("tablet");
    EXPECT_EQ(Has(rings), 1020);
}

TEST_F(CloudSaveTest, ASaveFromSomebodyElseNamesNoFileOutsideTheFolderOfThePlayers) {
    // The player key of a save plays a part in where a kept game is stored. From tablet/players,
    // "../../notes" would lead to the folder of notes.txt, so that file must stay unchanged and
    // the kept game must appear in the players folder.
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
    // None of these answers confirms the upload, not even the one with code 200, whose sync time
    // is 0. The first player's unsent ring must therefore be kept on the device.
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
        // The first player's 1001 rings are set aside while the second starts with 0. If the login
        // then fails, the game can't change hands, so the second player's 7 rings stay in place.
        bootAs("second");
        EXPECT_EQ(Has(rings), 0);
        Earn(rings, 7);
        m_server.logins = Unreachable;
        bootAs("first");
        EXPECT_EQ(Has(rings), 7) << "without a network, the game stays as it is";

        m_server.uploadAnswer.reset();
        m_server.logins = Well;
        // Each player gets his own game back, including the ring that the server had refused. The
        // uploads must also land in the right accounts.
        bootAs("first");
        EXPECT_EQ(Has(rings), 1001);
        bootAs("second");
        RunFrames(4);
        EXPECT_EQ(Has(rings), 7);
        EXPECT_EQ(m_server.Kept(rings, fmt::format("first-{}", answer.code)), "1001");
        EXPECT_EQ(m_server.Kept(rings, fmt::format("second-{}", answer.code)), "7");

        CloudSave::DeleteKeptSave();
        EXPECT_THAT(Files::List(m_devices / "tablet/players").value(), testing::IsEmpty());
    }
}

TEST_F(CloudSaveTest, WhatIsLeftOfAnotherPlayersGameNeverGoesUpInThePlaceOfHisCopy) {
    const ExpectedErrors errors;
    ShareProgress();
    // The failed upload keeps the first player's game on the tablet as a file when the guest takes
    // over.
    m_server.uploadAnswer = {.code = 500};
    ServiceSettings::openId.Set("guest");
    Boot("tablet");
    const std::string file = Files::List(m_devices / "tablet/players").value().front();
    // Only the entry for the rings is cut out, so the rest still looks like a save. The rings have
    // to come from the server, and the damaged file must be neither uploaded nor changed.
    const std::string damaged = ReplaceAll(Files::Read(file).value(), "Banked Rings Total\n1000\n", "");
    Files::Write(file, damaged).value();

    m_server.uploadAnswer.reset();
    ServiceSettings::openId.Set("local");
    Boot("tablet");
    EXPECT_EQ(Has(rings), 1000);
    EXPECT_EQ(m_server.Kept(rings), "1000");
    EXPECT_EQ(Files::Read(file).value(), damaged);
}

TEST_F(CloudSaveTest, AServerMayNameItsAccountsInItsOwnWay) {
    // The account id in a login reply then differs from the id that the device logged in with. A
    // save must still be recognised as belonging to the account.
    m_server.hasOwnNames = true;
    ShareProgress();
    Earn(rings, 50);
    Sync();
    Boot("phone");
    EXPECT_EQ(Has(rings), 1050);
    EXPECT_EQ(m_server.Kept(rings), "1050");
}

TEST_F(CloudSaveTest, ALoginThatAnswersForAnotherAccountReplacesNothingUnasked) {
    const std::string richer = SaveState::Encode("-3\n2\nBanked Rings Total\n9000\nNumberOfRuns_Total\n99\n0\n");
    for (const bool enforces : {false, true})
        for (const bool keepsOwn : {false, true}) {
            SCOPED_TRACE(fmt::format("enforces {}, keeps his own {}", enforces, keepsOwn));
            Files::DeleteFolder(m_devices.Path()).value();
            // Every round uses the same account, so the server's record has to go along with the
            // devices.
            Files::Delete(m_server.FileOf("local")).value();
            m_server.hasOwnNames = false;
            ShareProgress();

            // The phone's save was made under the old name, so the login now seems to answer for
            // somebody else. Neither a richer copy nor an enforced one may replace it without a
            // question.
            m_server.hasOwnNames = true;
            Files::Write(m_server.FileOf("local"), fmt::format(R"({{"SaveState":"{}", "LastSynced":{}}})", richer,
                                                               Has(CloudSave::SaveFileSyncedTime) + 1))
                .value();
            if (enforces) m_server.Edit("local", R"("EnforceServerSave":true)");
            Boot("phone");
            EXPECT_TRUE(IsAsked());
            EXPECT_EQ(Has(rings), 1000);
            Choose(keepsOwn ? Cloud().UseLocalSave() : Cloud().UseCloudSave());
            // Checks once right after the choice and once after another boot, so an answer must
            // last and not be asked for again.
            for (int boots = 0; boots < 2; ++boots) {
                EXPECT_FALSE(IsAsked());
                EXPECT_EQ(Has(rings), keepsOwn ? 1000 : 9000);
                Boot("phone");
            }
            EXPECT_EQ(m_server.Kept(rings), keepsOwn ? "1000" : "9000");
        }
}

TEST_F(CloudSaveTest, AnOldSaveThatNamesOnlyTheHomeServersAccountGoesUpToARealServerToo) {
    ShareProgress();
    // Leaves a save without a player key. It still has to count as this player's own and go up
    // without a question, with 1050 rings.
    PropertyStore::Remove(CloudSave::PropertyPlayerKey);
    Earn(rings, 50);
    m_server.hasOwnNames = true;
    Boot("tablet");
    EXPECT_EQ(Has(rings), 1050);
    EXPECT_EQ(m_server.Kept(rings), "1050");
}

TEST_F(CloudSaveTest, ACopyThatNamesAnotherAccountNeverGoesUpUnderThatOne) {
    ShareProgress();
    // The guest's record now holds a save that names the other account inside. The laptop's 5 new
    // rings must go to the account that logged in, not to the one named in the text.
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
    // This text lacks the closing line that the readable saves in these tests end with, so it
    // counts as cut off, though its rings could be read.
    const std::string cutSave = SaveState::Encode("-3\n2\nBanked Rings Total\n7\n");
    for (const std::string& state :
         {std::string("no Base64"), Crypto::ToBase64("\x7f-3"), SaveState::Encode("hello"), cutSave}) {
        const ExpectedErrors errors;
        const std::string record = fmt::format(R"({{"SaveState":"{}", "LastSynced":5}})", state);
        Files::Write(m_server.FileOf("local"), record).value();
        // The laptop has no save of this account, so it must leave the record as it is, to the
        // byte. The phone has one and may replace the record.
        Boot("laptop");
        EXPECT_EQ(Files::Read(m_server.FileOf("local")).value(), record);
        EXPECT_EQ(Has(rings), 0);
        Boot("phone");
        EXPECT_EQ(m_server.Kept(rings), "1000");
        EXPECT_THAT(errors.Texts(), testing::Each(HasSubstr("cannot be read")));
    }
}

TEST_F(CloudSaveTest, AtHomeAnEditedSaveHoldsAndADeletedOneComesBackWhateverTheClockSays) {
    constexpr int year = 365 * 24 * 3600;
    ShareProgress();
    // The clock jumps one way before the first boot and the other way before the second. A copy
    // may thus seem to come from the future or from long ago, and neither may decide which save
    // holds.
    for (const int jump : {year, -2 * year}) {
        Earn(rings, -100);
        const int edited = Has(rings);
        Boot("tablet", jump);
        EXPECT_EQ(Has(rings), edited);

        Files::Delete(SaveFile::Path()).value();
        Boot("tablet", -jump);
        EXPECT_EQ(Has(rings), edited);
    }
    // An unreadable record is set aside under another name before the tablet's 800 rings replace
    // it.
    Files::Write(m_server.FileOf("local"), "damaged").value();
    Boot("tablet");
    EXPECT_EQ(m_server.Kept(rings), "800");
    EXPECT_EQ(Files::Read(m_server.FileOf("local") + ".damaged").value(), "damaged");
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
        // Cuts the file where the keepsake begins and removes the local copies, so only the server
        // still has the whole save.
        Files::Write(SaveFile::Path(), whole.substr(0, whole.find("Keepsake"))).value();
        SaveFile::DeleteCopies();

        SwitchOn("tablet"); // it saves before it logs in
        PropertyStore::QuietSaveToFile();
        Boot("tablet");
        EXPECT_EQ(m_server.Kept("Keepsake", ServiceSettings::openId()), "1");
        // Without new rings the remains have nothing that the backup lacks, and it replaces them
        // in silence. With 50 more rings each side leads in something, so the keepsake is missing
        // until the player chooses.
        EXPECT_EQ(IsAsked(), ringsSinceBackup > 0);
        EXPECT_EQ(Has("Keepsake"), IsAsked() ? 0 : 1);
    }
}

TEST_F(CloudSaveTest, WhatEachSaveHasMoreOfIsListedAndWeighedInGoldRings) {
    using Save = std::vector<std::pair<const char*, std::string>>;
    // The count sits above the lowest 9 bits, which hold the type: 2 << 9 is 1024, and the type is
    // added to that.
    const std::string revives = fmt::format(R"({{"m_data":[{}]}})", 2 << 9 | int(PowerUpType::FreeRevive));
    // A verdict lists the leads of the local save, then those of the cloud. A star ring weighs 200
    // rings, so 11000000 of them exceed a 32-bit int. Unreadable values count as nothing, equal
    // worth favours the local save, and the 70 cards of CharID_Later are ignored, which leaves 60
    // - 50 = 10 rare cards.
    const struct {
        Save local, cloud;
        const char* verdict;
    } cases[] = {
        {{{"Banked Rings Total", "1500"}, {"Star Rings Total", "3"}},
         {{"Banked Rings Total", "1000"}, {"Star Rings Total", "5"}},
         "GoldRings 500 = 500 / Prismors 2 = 400 / ask Source1"},
        {{{"GemTotalProperty", "many"}}, {{"GemTotalProperty", "10"}}, "/ Gems 10 = 330 / take Source2"},
        {{}, {}, "/ / take Source1"},
        {{{"Banked Rings Total", "200"}},
         {{"Star Rings Total", "1"}},
         "GoldRings 200 = 200 / Prismors 1 = 200 / take Source1"},
        {{{"ScoreTotal", "3000000000"}}, {{"ScoreTotal", "3000000090"}}, "/ HighScore 90 = 0 / take Source1"},
        {{{"Banked Rings Total", "5"}},
         {{"Star Rings Total", "11000000"}},
         "GoldRings 5 = 5 / Prismors 11000000 = 2200000000 / ask Source2"},
        {{{"SharedPowerUpCount", "{"}},
         {{"SharedPowerUpCount", revives}},
         "/ PowerUpFreeRevive 2 = 7960 / take Source2"},
        {{{"CharID_Scutt", R"({"m_cards":50})"}},
         {{"CharID_Brinza", R"({"m_cards":60})"}, {"CharID_Later", R"({"m_cards":70})"}},
         "/ CharacterCardsRare 10 = 1300 / take Source2"},
    };
    SwitchOn();
    const auto listOf = [](const Save& save) {
        PropertyList properties;
        for (const auto& [name, value] : save) properties.Set(name, value);
        return properties;
    };
    for (const auto& one : cases) {
        const auto comparison = SaveGameTools::ComparePropertyStores(listOf(one.local), listOf(one.cloud));
        std::string verdict;
        for (const auto& benefits : {comparison.benefitsSource1, comparison.benefitsSource2}) {
            for (const auto& benefit : benefits)
                verdict += fmt::format("{} {} = {} ", NameOf(benefit.comparisonType), benefit.difference,
                                       benefit.goldRingValue);
            verdict += "/ ";
        }
        verdict += comparison.autoResolveRecommendedSource ? "take " : "ask ";
        EXPECT_EQ(verdict + ToText(comparison.recommendedSource), one.verdict);
    }
}

// Test fixture with devices that play, synchronise and are killed in random frames, and a server that often fails.
class CloudChaosTest : public ComparedDevices, public testing::WithParamInterface<int> {
protected:
    // Buying a heart leaves `rings` unchanged: 60 rings count as 60, and so do 10 rings and one
    // heart. No number here may fall unless the player gives something up, which is what a session
    // checks.
    struct Wealth {
        int rings = 0, starRings = 0, runs = 0, happiness = 0; // `rings` includes those that were spent
        bool operator==(const Wealth&) const = default;
    };
    static constexpr int priceOfAHeart = 50;
    static Wealth Present() {
        return {Has(rings) + priceOfAHeart * Has(happiness), Has(starRings), Has(runs), Has(happiness)};
    }

    int Roll(int sides) { return int(m_dice() % sides); }
    // Half of the answers are good. The others rely on the four bad moods having the values 1 to
    // 4.
    MoodyServer::Mood AnyMood() { return Roll(2) ? Well : MoodyServer::Mood(1 + Roll(4)); }
    static Routine StartUp() {
        co_await Client().Login();
        co_await Client().SyncCloudSave();
    }

    // Starts a device and kills it some frames later. Calls `play` only while no other work is running, as in the game.
    void Session(const std::string& device, const std::function<void()>& play) {
        SwitchOn(device, Roll(6));
        // A device that is new to the map starts with zeros, so its first checks can't fail.
        Wealth& known = m_known[device];
        Ref<Running> work = QVCoroutine::Start(StartUp());
        for (int frames = Roll(25); frames > 0; --frames) {
            const Wealth present = Present();
            ASSERT_GE(present.rings, known.rings) << device;
            ASSERT_GE(present.starRings, known.starRings) << device;
            ASSERT_GE(present.runs, known.runs) << device;
            ASSERT_GE(present.happiness, known.happiness) << device;
            m_server.logins = AnyMood();
            m_server.others = AnyMood();
            // An answer is given only half of the time, so a device can also be killed while the
            // question is open.
            if (IsAsked() && Roll(2)) {
                ++m_questions;
                DialogStack::HideDialog();
                QVCoroutine::Start(Roll(2) ? Cloud().UseLocalSave() : Cloud().UseCloudSave());
            } else if (!work) {
                play();
                work = QVCoroutine::Start(IsConnected() && Roll(4) ? Client().SyncCloudSave() : Client().Login());
            }
            // Taken after playing or answering but before the frame runs. What the next check
            // finds missing was therefore lost by the work in that frame.
            known = Present();
            RunFrames(1, Roll(3) ? 0.1f : 5);
        }
    }

    const ExpectedErrors m_errors;
    // A fixed seed makes a failing run repeatable, as long as the order of the rolls stays the
    // same.
    std::mt19937 m_dice{unsigned(GetParam())};
    std::map<std::string, Wealth> m_known;
    int m_questions = 0;
};

TEST_P(CloudChaosTest, TwoDevicesLoseNothingButByChoiceAndEndUpAlike) {
    for (int session = 0; session < 60; ++session) {
        // Rolled once per session, so a device pursues one pastime until it is killed. A player
        // who can't afford a heart plays a run instead.
        const int pastime = Roll(3);
        const auto play = [&] {
            if (pastime == 0) return Earn(rings, 137);
            if (pastime == 1 && Has(rings) >= priceOfAHeart) {
                Earn(rings, -priceOfAHeart);
                return Earn(happiness, 1);
            }
            PlayARun(0);
            Earn(starRings, 1);
        };
        // A failed ASSERT only leaves Session, so the test has to be stopped here.
        ASSERT_NO_FATAL_FAILURE(Session(Roll(2) ? "phone" : "tablet", play));
    }
    // Without a single question, the random sessions would have missed the conflicts they are
    // meant to cause.
    EXPECT_GT(m_questions, 0);

    m_server.logins = m_server.others = Well;
    // The phone boots twice because the tablet may upload something after the phone's first turn.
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
            // Spends at most what is there, so the purse never falls below 0: from 100 it goes to
            // 30 and then to 0.
            const int amount = Roll(2) ? 100 : -std::min(purse, 70);
            Earn(rings, amount);
            purse += amount;
        });
        ASSERT_EQ(Has(rings), purse);
    }
    // A single device can only meet its own older copies, so however often the server fails, there
    // is nothing to ask.
    EXPECT_EQ(m_questions, 0);
}

// The end of the range is excluded, so both chaos tests run with the seeds 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Seeds, CloudChaosTest, testing::Range(1, 4));

}
