/*
 * Boots the whole game with MoodyServer as its server and drives the account dialogs with scripted
 * taps and keys. The fixture launches the game, opens the server and waits for the menu or a
 * dialog. The tests then read the outcome from the dialog stack, the active properties, the save
 * file, or the requests and files of the server. The server's moods and its fixed answer decide
 * how a request ends. Coroutines that a test starts need frames to advance, so frames must run
 * before their results are checked.
 */
#include "common/AppModes.h"
#include "common/localisation/Language.h"
#include "common/localisation/LocalisationMessages.h"
#include "common/localisation/StringTable.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/messages/schema/AccountMessages.h"
#include "common/messages/schema/FeatureMessages.h"
#include "common/messages/schema/GameDataMessages.h"
#include "common/messages/schema/LoginMessages.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "core/routines/QVCoroutine.h"
#include "engine/device/Device.h"
#include "engine/io/Folders.h"
#include "engine/ui/Text.h"
#include "menus/account/Dialog_Account.h"
#include "menus/account/Dialog_CloudConflict.h"
#include "menus/account/Dialog_DeleteDataConfirmation.h"
#include "menus/account/Dialog_DifferentVriskSaveDataAccount.h"
#include "menus/account/NukeAllDataFlow.h"
#include "menus/account/SaveBenefitList.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/Characters.h"
#include "progress/levels/XpSystem.h"
#include "progress/saves/SaveGameTools.h"
#include "progress/tutorial/TutorialProgress.h"
#include "services/server/Account.h"
#include "services/server/MoodyServer.h"
#include "services/server/ServerIdentifiers.h"
#include "services/server/VriskServer.h"
#include "services/server/cloudsave/CloudSave.h"
#include "services/tuning/CharacterSections.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"
#include "support/BootedGameTest.h"
#include <filesystem>

// Tests the account's dialogs in the whole game.
namespace {

using enum MoodyServer::Mood;
using testing::ElementsAre;

constexpr std::string_view rings = "Banked Rings Total", starRings = "Star Rings Total";
constexpr std::string_view confirmation = "Cloud Conflict Confirmation Dialog";

class AccountScreensTest : public BootedGameTest {
protected:
    // The server opens after the launch but before the menu is awaited, so that the login during
    // the boot already finds it.
    void LaunchWithServer() {
        Launch({"--size", "360x640"});
        m_server.Open();
    }
    [[nodiscard]] bool BootWithServer() {
        LaunchWithServer();
        return ReachMenu();
    }
    // Waits until this dialog is the one shown. The half second after that gives it time to settle
    // before a tap or a picture, and does not change the result.
    [[nodiscard]] bool Shows(std::string_view dialog, double seconds = 2) {
        const bool shows = RunUntil([&] { return DialogStack::GetDialogShown() == dialog; }, seconds);
        RunSeconds(0.5);
        return shows;
    }
    static VriskServer& Client() { return *ProcessManager::GetSystem<VriskServer>(); }
    static int Has(std::string_view property) { return PropertyStore::GetActiveProperties().GetInt(property); }
    // Returns the texts of each visible list, from the top.
    static std::vector<std::string> Listed() {
        // Gives one string for a list, with a semicolon after each text, so a row with a label and
        // an amount becomes "Rings;+500;".
        std::vector<std::string> lists;
        for (const auto list : DialogStack::CurrentDialog()->GetObject().FindAllBelow<SaveBenefitList>()) {
            std::string& line = lists.emplace_back();
            for (const auto text : list->GetObject().FindAllBelow<Text>()) line += text->GetText() + ";";
        }
        return lists;
    }

    // Makes two saves that conflict: this device has 500 rings more, and the server 2 star rings more.
    void GoDifferentWays() {
        ASSERT_TRUE(BootWithServer());
        // The first boot leaves a valid save file to start from. The game must have quit before
        // the file is replaced, or it could write its own state over it.
        Quit();
        PropertyList save = SaveText::Parse(Files::Read(SaveFile::Path()).value()).value().properties;
        // Works on the one shared list, so the second call replaces both amounts of the first and
        // leaves the other properties equal in the two saves.
        const auto written = [&](int ringCount, int starRingCount) {
            save.Set(rings, ToText(ringCount));
            save.Set(starRings, ToText(starRingCount));
            std::string text;
            SaveText::Write(save, text);
            return text;
        };
        Files::Write(SaveFile::Path(), written(1500, 3)).value();
        const std::string copy = SaveState::Encode(written(1000, 5));
        // In a format string, doubled braces stand for single ones. The result is the account's
        // JSON file with the encoded save in it.
        Files::Write(m_server.FileOf("local"), fmt::format(R"({{"SaveState":"{}", "LastSynced":1799000000}})", copy))
            .value();
        LaunchWithServer();
        // The conflict is found during the boot, so the wait is much longer than for a dialog that
        // follows a tap.
        ASSERT_TRUE(Shows(CloudSave::ConflictDialog, 30));
    }

    MoodyServer m_server;
};

TEST_F(AccountScreensTest, TheRecommendedSaveIsKeptWithOneTapAboveTheLoadingScreen) {
    ASSERT_NO_FATAL_FAILURE(GoDifferentWays());
    // A list names only what its own save has more of: 1500 - 1000 = 500 rings here, and 5 - 3 = 2
    // star rings on the server.
    EXPECT_THAT(Listed(), ElementsAre("Rings;+500;", "Star rings;+2;"));
    SavePicture("cloud-conflict");
    // Escape must neither close the dialog nor choose a save, or the tap a second later would find
    // no button.
    Play("key Escape \n 1 tap KeepLocal");
    ASSERT_TRUE(ReachMenu());
    // The server had 1000 rings before, so this shows that the local save was sent to it.
    EXPECT_EQ(m_server.Kept(rings), "1500");
}

TEST_F(AccountScreensTest, ThePoorerSaveNeedsAConfirmationFromWhichTheBackKeyLeadsBackOnce) {
    ASSERT_NO_FATAL_FAILURE(GoDifferentWays());
    Play("tap KeepRemote");
    ASSERT_TRUE(Shows(confirmation));
    // Only the loss is listed: 1000 - 1500 = -500. The 2 star rings gained are left out.
    EXPECT_THAT(Listed(), ElementsAre("Rings;-500;"));
    SavePicture("cloud-confirmation");
    // The second Escape follows after 0.05 seconds, while the dialogs are still changing. It must
    // not queue the conflict dialog a second time, which the size of the queue would show.
    Play("key Escape \n 0.05 key Escape");
    ASSERT_TRUE(Shows(CloudSave::ConflictDialog));
    EXPECT_EQ(DialogStack::QueueSize(), 1);

    Play("tap KeepRemote");
    ASSERT_TRUE(Shows(confirmation));
    Play("tap Confirm");
    ASSERT_TRUE(ReachMenu());
    RunFrames(2);
    // Both amounts must come from the server's copy. A mixture, such as 1000 rings with 3 star
    // rings, would mean that the saves had been merged.
    EXPECT_EQ(Has(rings), 1000);
    EXPECT_EQ(Has(starRings), 5);
}

TEST_F(AccountScreensTest, OnANewDeviceThePlayerFindsHisHeroAndNoTutorial) {
    ASSERT_TRUE(Boot({"--set", "start-level=12"}));
    m_server.Open();
    ProcessManager::GetSystem<CharacterSaveDataManager>()->SetCharacterUnlockState("Ottel", true);
    Carousel::SetFrontCharacterID("Ottel");
    // The hero must be in the save before the sync below sends it.
    PropertyStore::SaveImmediate();
    // The login comes first and gets a few frames to finish, because the sync works for the
    // account that it brings. After the sync, the server holds level 12 and the hero.
    QVCoroutine::Start(Client().Login());
    RunFrames(5);
    QVCoroutine::Start(Client().SyncCloudSave());
    RunFrames(5);

    // In the first pass the save arrives during the boot. In the second, the login of the boot
    // fails, and the save arrives while the menu is already shown.
    for (const bool isLate : {false, true}) {
        SCOPED_TRACE(isLate ? "after the menu has come" : "during the boot");
        const ExpectedErrors errors;
        Quit();
        // Without the folder this is a new device. The launch asks for level 1 and the tutorial,
        // so level 12 and the hero can only come from the server.
        Files::DeleteFolder(Folders::Data()).value();
        Launch({"--size", "360x640", "--set", "skip-tutorial=false", "--set", "start-level=1"});
        // Set before the server opens, so that the first login already meets this mood.
        m_server.logins = isLate ? Fails : Well;
        m_server.Open();
        ASSERT_TRUE(ReachMenu());
        if (isLate) {
            m_server.logins = Well;
            QVCoroutine::Start(Client().Login());
            RunFrames(5);
            QVCoroutine::Start(Client().SyncCloudSave());
        }
        RunSeconds(3);
        SavePicture("cloud-new-device");
        EXPECT_FALSE(TutorialProgress::IsTrackTutorialEnabled());
        EXPECT_EQ(XpSystem::GetCurrentLevel(), 12);
        EXPECT_EQ(Carousel::FrontCharacterID(), "Ottel");
        // The failed login of the late pass is reported once; a boot with a working server must
        // report nothing.
        EXPECT_EQ(errors.Texts().size(), isLate ? 1u : 0u);
    }
}

TEST_F(AccountScreensTest, AFreshGameHasOnlyItsStarRingsAndHeroAndAnUpgradeIsWorthItsPrice) {
    ASSERT_TRUE(BootWithServer());
    RunFrames(2);
    // Lists what the current save has more of than the other, with its worth in gold rings. It
    // saves first so that the latest changes are in the properties compared.
    const auto benefitsOver = [](const PropertyList& other) {
        PropertyStore::SaveImmediate();
        std::vector<std::string> benefits;
        const PropertyList& save = PropertyStore::GetActiveProperties().properties;
        for (const auto& one : SaveGameTools::ComparePropertyStores(save, other).benefitsSource1)
            benefits.push_back(fmt::format("{} {}", NameOf(one.comparisonType), one.goldRingValue));
        return benefits;
    };
    // Against an empty save, whatever the game owns counts as a benefit, so a property given by
    // accident to new players would appear here as a further entry.
    EXPECT_THAT(benefitsOver({}), ElementsAre("Prismors 1000", "CharactersUnlockedCommon 12000"));

    const auto& ids = Characters::Tuning().CharacterIDs();
    // Takes the first epic character in the tuning instead of a fixed name. There must be one,
    // since the result of the search is dereferenced at once.
    const std::string hero = *std::ranges::find(ids, CharacterCardRarity::Epic, &Characters::RarityOf);
    const GameData_Character& tuning = *Characters::Find(hero);
    const auto* firstStep = tuning.GetPowerUpData()->GetPowerUpLevel(
        PowerUpType::Magnet, tuning.GetStartingLevelForPowerup(PowerUpType::Magnet));
    const auto characters = ProcessManager::GetSystem<CharacterSaveDataManager>();
    characters->SetCharacterUnlockState(hero, true);
    EXPECT_THAT(benefitsOver({}), testing::Contains("CharactersUnlockedEpic 40000"));
    // A copy and not a reference, so that the upgrade does not change it too. It is taken after
    // the unlock, which leaves the upgrade as the only difference.
    const PropertyList before = PropertyStore::GetActiveProperties().properties;
    characters->IncreasePowerUpLevel(hero, PowerUpType::Magnet, 1);
    // A character card counts as 400 gold rings: a step that costs 1000 rings and 10 cards would
    // be worth 1000 + 400 * 10 = 5000.
    const int price = firstStep->costGoldRings + 400 * firstStep->costCharacterCards;
    EXPECT_THAT(benefitsOver(before), ElementsAre(fmt::format("CharacterUpgradeValue {}", price)));

    SaveGameTools::CopySaveGameToClipboard();
    EXPECT_THAT(Device::Clipboard(), testing::HasSubstr("CharID_" + hero));
}

TEST_F(AccountScreensTest, TheServerHearsOfItsCardEventAndItsRefusalIsIgnored) {
    Launch({"--set", "home-events=true", "--set", "now=2027-01-14T09:00Z"});
    m_server.Open();
    // Looks at the last request only, and tests for an empty list first because back() needs an
    // element. The wait ends on the very request whose body is decoded next.
    ASSERT_TRUE(RunUntil(
        [&] { return !m_server.requests.empty() && m_server.requests.back().address.ends_with("NOT_USED"); }, 30));
    const auto told = MessageCodec::Decode<GameServerAPI::UpdateBoostEventAnalytics>(*m_server.requests.back().body);
    EXPECT_EQ(told.value().boostEventTitle, "2027-01-14 CARNIVAL");
}

TEST_F(AccountScreensTest, DataAreDeletedOnlyWhenTheServerHasDeletedItsOwn) {
    ASSERT_TRUE(BootWithServer());
    PropertyStore::Store("Keepsake", 1);
    // The deletion needs a login and then a request of its own. Each of them fails once, and in
    // both cases the local data must survive.
    for (MoodyServer::Mood* part : {&m_server.logins, &m_server.others}) {
        const ExpectedErrors errors;
        *part = Fails;
        QVCoroutine::Start(NukeAllDataFlow::NukeAllData());
        ASSERT_TRUE(Shows("General Info Dialog"));
        EXPECT_EQ(Has("Keepsake"), 1);
        // The block on the screen must be lifted after a failure as well, or the player could not
        // close the notice.
        EXPECT_FALSE(ScreenBlockController::Instance()->IsBlocked());
        DialogStack::HideDialog();
        *part = Well;
    }

    Dialog_DeleteDataConfirmation::Display({}, [] { QVCoroutine::Start(NukeAllDataFlow::NukeAllData()); });
    Play("0.5 tap Confirm");
    ASSERT_TRUE(Shows("General Info Dialog"));
    // The last request must be the deletion, which names just the account.
    EXPECT_EQ(m_server.requests.back().body, R"({"AccountId":"local"})");
    EXPECT_FALSE(Files::Exists(m_server.FileOf("local")));
    // The game keeps running while the notice is open, and quits only after the player has closed
    // it.
    EXPECT_FALSE(m_game->HasQuit());
    DialogStack::HideDialog();
    RunSeconds(1);
    EXPECT_TRUE(m_game->HasQuit());
    // The save file still exists, but without a single property.
    EXPECT_EQ(SaveText::Parse(Files::Read(SaveFile::Path()).value()).value().properties.size(), 0u);
}

TEST_F(AccountScreensTest, AServerThatNamesNoAccountDeletesNothingAndIsAskedAgainOnTheWayHome) {
    ASSERT_TRUE(BootWithServer());
    PropertyStore::Store("Keepsake", 1);
    // The reply has the code 200 but carries an error and no account. A successful status alone
    // must not count as a login, or the local data would be deleted.
    m_server.fixedAnswer = {.code = 200, .body = R"({"Err":{"Code":3, "Msg":"maintenance"}})"};
    QVCoroutine::Start(NukeAllDataFlow::NukeAllData());
    ASSERT_TRUE(Shows("General Info Dialog"));
    EXPECT_EQ(Has("Keepsake"), 1);
    DialogStack::HideDialog();

    m_server.fixedAnswer.reset();
    // The way home is what makes the client log in again, now that the server answers normally.
    AppModes::GameOverScreenToHome();
    RunSeconds(1);
    EXPECT_FALSE(Client().PlayerAccount().Id().empty());
}

TEST_F(AccountScreensTest, ABannedPlayersDataAreDeletedAndTheGameQuitsEvenIfAnotherDialogHidesTheNotice) {
    ASSERT_TRUE(BootWithServer());
    m_server.Edit("local", R"("Banned":true)");
    // Shown before the deletion starts, so the notice has to wait behind it. Nobody closes either
    // dialog in this test, and the game must quit all the same.
    Dialog_DifferentVriskSaveDataAccount::Display();
    QVCoroutine::Start(NukeAllDataFlow::NukeAllData());
    ASSERT_TRUE(RunUntil([this] { return m_game->HasQuit(); }));
    // For a banned player no deletion is requested, so the login stays the last request.
    EXPECT_TRUE(m_server.requests.back().address.ends_with("login"));
    EXPECT_EQ(SaveText::Parse(Files::Read(SaveFile::Path()).value()).value().properties.size(), 0u);
}

TEST_F(AccountScreensTest, ALoginCanBringTuningAndTexts) {
    ASSERT_TRUE(BootWithServer());
    const ClientDataAPI::LocalisationDefinitions texts{
        .supportedLanguages = {{ClientDataAPI::SupportedLanguage{Language::GetLanguage()}}},
        .stringTable = ClientDataAPI::StringTable{
            .language = Language::GetLanguage(), .strings = {{{{"BUTTON_PLAY", "Off we go"}}}}, .hash = "9"}};
    // The texts travel inside the login result as an encoded message, so they are encoded on their
    // own first.
    const std::string bytes = MessageCodec::Encode(texts).value();
    GameServerAPI::GameData tuning{.hash = 9};
    const GameServerAPI::GameDataMissions missions{.maxPendingCollection = 3};
    tuning.entries = {{GameServerAPI::GameDataEntry{GameServerAPI::GameDataMissions::s_type.Id(), missions}}};
    // Without a connection the dialog has no account to show, so the digest can only appear
    // because of the login that follows.
    Client().Disconnect();
    DialogStack::ShowDialog("Connection Details Dialog");
    RunSeconds(0.5);
    // The lines may contain zero-width spaces, which are invisible but would make the comparison
    // fail.
    const auto shows = [](std::string_view text) {
        const auto lines = DialogStack::CurrentDialog()->GetObject().FindAllBelow<Text>();
        return std::ranges::any_of(lines, [&](auto line) { return ReplaceAll(line->GetText(), "\u200B", "") == text; });
    };
    EXPECT_FALSE(shows(ServerIdentifiers::DigestOf("local")));
    QVCoroutine::Start(Client().Login());
    RunFrames(5);
    EXPECT_TRUE(shows(ServerIdentifiers::DigestOf("local")));

    // Hands the client a finished login result directly, so the server need not be taught to send
    // tuning and texts.
    Client().FinaliseLogin(
        {GameServerAPI::LoginResult{.accountId = "local",
                                    .gameData = tuning,
                                    .localisations = std::vector<std::uint8_t>(bytes.begin(), bytes.end())},
         "DEV"});
    RunFrames(3);
    EXPECT_EQ(Client().GetGameData().Missions().maxPendingCollection, 3);
    EXPECT_EQ(StringTable::GetString("BUTTON_PLAY"), "Off we go");
}

TEST_F(AccountScreensTest, WhoseSaveWasAnotherPlayersStartsTheGameAgain) {
    ASSERT_TRUE(BootWithServer());
    Dialog_DifferentVriskSaveDataAccount::Display();
    Play("1 tap Confirm");
    RunSeconds(1);
    // A second after the first Confirm the game must still run. Only the second Confirm makes it
    // quit.
    EXPECT_FALSE(m_game->HasQuit()) << "he must have time to read";
    Play("1 tap Confirm");
    EXPECT_TRUE(RunUntil([this] { return m_game->HasQuit(); }));
}

TEST_F(AccountScreensTest, DataAreDeletedOnAFullDiskToo) {
    ASSERT_TRUE(BootWithServer());
    const ExpectedErrors errors;
    const TemporaryFolder otherDisk;
    // The save moves to another folder and a link takes its place, so the deletion has to reach
    // the real file through the link.
    Files::Move(SaveFile::Path(), otherDisk / "save.txt").value();
    std::filesystem::create_symlink(otherDisk / "save.txt", SaveFile::Path());
    Files::CreateFolder(otherDisk / "save.txt.part").value(); // blocks the file to which a save is written first
    QVCoroutine::Start(NukeAllDataFlow::NukeAllData());
    ASSERT_TRUE(Shows("General Info Dialog"));
    // Neither the link nor a copy of the save may remain here, and the next check covers the file
    // behind the link. Since the save cannot be rewritten as empty, it must be removed.
    EXPECT_THAT(Files::List(Folders::Data(), "save*.txt").value(), testing::IsEmpty());
    EXPECT_FALSE(Files::Exists(otherDisk / "save.txt"));
}

TEST_F(AccountScreensTest, TheAccountDialogFollowsTheConnectionAndLeadsToThePlayersId) {
    using enum Dialog_Account::State;
    const ExpectedErrors errors;
    m_server.logins = Unreachable;
    ASSERT_TRUE(BootWithServer()) << "a silent server only holds up the boot";
    // The change alone must bring up the notice, without a request that fails.
    Device::networkReachable.Set(false);
    ASSERT_TRUE(Shows("No Network Dialog"));
    DialogStack::HideDialog();
    Play("tap OptionsButton \n 1 tap AccountButton");
    ASSERT_TRUE(Shows("Account Dialog"));
    const auto state = [] { return DialogStack::CurrentDialog().As<Dialog_Account>()->GetState(); };
    EXPECT_EQ(state(), Offline);
    // One frame is enough for the open dialog to notice the network. It offers to connect but does
    // not do so by itself.
    Device::networkReachable.Set(true);
    RunFrames(1);
    EXPECT_EQ(state(), NotConnected);

    Play("tap Connect");
    // The attempt has to end by itself between 9 and 11 seconds after the tap: at 9 it is still
    // waiting, and at 9 + 2 = 11 it has given up.
    RunSeconds(9);
    EXPECT_EQ(state(), Connecting);
    RunSeconds(2);
    EXPECT_EQ(state(), NotConnected);
    SavePicture("account-not-connected");
    m_server.logins = Well;
    Play("tap Connect");
    RunSeconds(0.5);
    EXPECT_EQ(state(), Connected);

    Play("tap PlayerId");
    ASSERT_TRUE(Shows("Player ID Dialog"));
    Play("tap Confirm");
    RunSeconds(0.5);
    SavePicture("account-player-id");
    EXPECT_FALSE(Device::Clipboard().empty());
}

}
