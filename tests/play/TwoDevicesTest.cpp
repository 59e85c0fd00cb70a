/*
 * Plays one player's game from two data folders against a server whose moods the test sets, and
 * checks what the cloud save merges and when it asks the player. SwitchOn quits the game and
 * launches it on the other folder. The folders and the server belong to the fixture and outlive
 * each launch, so progress passes between the devices through the server. The other tests look at
 * what a change of player, or of the save in a running game, leaves behind.
 */
#include "common/AppModes.h"
#include "common/saves/PropertyStore.h"
#include "engine/io/Files.h"
#include "engine/ui/Text.h"
#include "menus/account/SaveBenefitList.h"
#include "play/PlayedGameTest.h"
#include "play/SavedPlayer.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/saves/SaveGameTools.h"
#include "progress/wallets/GemStorage.h"
#include "services/server/MoodyServer.h"
#include "services/server/cloudsave/CloudSave.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"

namespace {

// Test fixture with a player who has the whole game on a phone and on a tablet.
class TwoDevicesTest : public PlayedGameTest {
protected:
    // Returns true as soon as the menu is active or the conflict dialog is open, so callers must
    // ask IsAsked which of them came. The old events go first, so that an earlier MainMenuActive
    // cannot end the wait. The minutes become two digits: 5 gives 09:05, so they must stay below
    // 60.
    [[nodiscard]] bool SwitchOn(std::string_view device, int minutes) {
        m_events.reset();
        Quit();
        m_hand = {};
        Launch({"--data", m_devices / device, "--set", fmt::format("now=2027-02-03T09:{:02}Z", minutes)});
        m_server.Open();
        return RunUntil([this] { return m_events->Has("MainMenuActive") || IsAsked(); }, 60);
    }
    static bool IsAsked() { return DialogStack::GetDialogShown() == CloudSave::ConflictDialog; }
    // The condition never holds, so FlyUntil goes on until the time is up, and its result says
    // nothing. The requested game over then ends the run without a respawn.
    [[nodiscard]] bool RunFor(double seconds) {
        if (!PressPlay()) return false;
        (void)FlyUntil([] { return false; }, seconds);
        AppModes::RequestGameOver(/*allowRespawn=*/false);
        return PassTheAnimals() && Tap("HomeButton") && ReachMenu();
    }
    static int Has(std::string_view property) { return PropertyStore::GetActiveProperties().GetInt(property); }
    // Writes one line for each list, with a semicolon after each text. As a message of
    // ASSERT_FALSE(IsAsked()) it is evaluated only when the assertion fails, and then a dialog is
    // open.
    static std::string Listed() {
        std::string texts;
        for (const auto list : DialogStack::CurrentDialog()->GetObject().FindAllBelow<SaveBenefitList>()) {
            for (const auto text : list->GetObject().FindAllBelow<Text>()) texts += text->GetText() + ";";
            texts += "\n";
        }
        return texts;
    }

    TemporaryFolder m_devices;
    MoodyServer m_server;
};

TEST_F(TwoDevicesTest, NeitherLosesWhatTheOtherLacksAndNobodyIsAskedForNothing) {
    // Only the phone gets the save. The tablet starts with an empty folder, so its runs must come
    // from the server.
    Files::Copy(SavedPlayer(30)[1] + "/save.txt", m_devices / "phone/save.txt").value();
    ASSERT_TRUE(SwitchOn("phone", 0));
    ASSERT_TRUE(SwitchOn("tablet", 5));
    ASSERT_FALSE(IsAsked()) << Listed();
    const int runs = Has("NumberOfRuns_Total");
    EXPECT_GT(runs, 80);

    // The player uses the tablet, then the phone, then the tablet again.
    ASSERT_TRUE(RunFor(40));
    ASSERT_TRUE(SwitchOn("phone", 10));
    ASSERT_FALSE(IsAsked()) << Listed();
    EXPECT_EQ(Has("NumberOfRuns_Total"), runs + 1);
    ASSERT_TRUE(SwitchOn("tablet", 15));
    ASSERT_FALSE(IsAsked()) << Listed();

    // Without a network, the tablet earns more than the phone in its run, but it lacks the phone's gems.
    const ExpectedErrors errors;
    // From here on both devices play apart, each from the state they shared last.
    m_server.logins = m_server.others = MoodyServer::Mood::Unreachable;
    ASSERT_TRUE(SwitchOn("phone", 20));
    ASSERT_TRUE(RunFor(15));
    GemStorage::AwardGems(20, {});
    // Writes the gems to the phone's folder before SwitchOn quits the game.
    PropertyStore::SaveImmediate();
    ASSERT_TRUE(SwitchOn("tablet", 25));
    ASSERT_TRUE(RunFor(60));
    m_server.logins = m_server.others = MoodyServer::Mood::Well;
    // The phone comes first and brings its gems to the server. The tablet then meets a save that
    // is better in one thing and worse in another, which only the player can decide.
    ASSERT_TRUE(SwitchOn("phone", 30));
    ASSERT_FALSE(IsAsked()) << Listed();
    ASSERT_TRUE(SwitchOn("tablet", 35));
    ASSERT_TRUE(IsAsked());
    RunSeconds(1);
    SavePicture("cloud-two-devices");
    EXPECT_THAT(Listed(), testing::MatchesRegex("Rings;.*\nGems;.*\n"));

    Play("tap KeepLocal");
    ASSERT_TRUE(ReachMenu());
    // Runs are not added up. If the save began with 81, both devices stood at 82 after the shared
    // run, and each reached 83 on its own, so the server must keep 83 and not 84.
    EXPECT_EQ(m_server.Kept("NumberOfRuns_Total"), std::to_string(runs + 2));
}

TEST_F(TwoDevicesTest, AnotherPlayerOfTheDeviceInheritsNothing) {
    Files::Copy(SavedPlayer(30)[1] + "/save.txt", m_devices / "phone/save.txt").value();
    Launch({"--data", m_devices / "phone", "--set", "now=2027-02-03T09:00Z", "--set", "open-id=guest"});
    m_server.Open();
    ASSERT_TRUE(ReachMenu());
    PropertyStore::SaveImmediate();
    // Compared with no properties at all, anything of worth in the game counts as a benefit, so an
    // inherited one would add a kind to the list.
    const auto comparison = SaveGameTools::ComparePropertyStores(PropertyStore::GetActiveProperties().properties, {});
    using enum PropertyStoreComparison::PropertyComparisonType;
    std::vector<PropertyStoreComparison::PropertyComparisonType> kinds;
    for (const auto& benefit : comparison.benefitsSource1) kinds.push_back(benefit.comparisonType);
    EXPECT_THAT(kinds, testing::ElementsAre(Prismors, CharactersUnlockedCommon)); // every new game has these
}

TEST_F(TwoDevicesTest, AReplacedSaveLeavesNeitherItsCardsNorItsTrack) {
    std::vector<std::string> options = SavedPlayer(30);
    // The last step waits for the tutorial, which must therefore not be skipped.
    options.insert(options.end(), {"--set", "skip-tutorial=false"});
    ASSERT_TRUE(Boot(options));
    CharacterCardSystem::Instance().AddCardsToPlayerInventory("Ottel", 1, "Gift");

    // The other save has run a third as far. Star rings appear by distance.
    ASSERT_TRUE(PropertyStore::ProcessSaveString(Files::Read(SavedPlayer(12)[1] + "/save.txt").value()));
    EXPECT_FALSE(CharacterCardSystem::Instance().HasCollectedCardsInRun());
    RunSeconds(5); // until the track is laid
    PropertyStore::SaveImmediate();
    const ActiveProperties& save = PropertyStore::GetActiveProperties();
    // A distance left over from the longer save would be far too high: with 300000 before and
    // 100000 now, it would exceed the limit of 105000.
    EXPECT_LT(save.GetFloat("Korvex_DistLastSpawnedKorvex"), save.GetFloat("DistanceRun_Total") + 5000);

    const std::string newGame = "-3\n1\nNumberOfRuns_Total\n0\n0\n";
    ASSERT_TRUE(PropertyStore::ProcessSaveString(newGame));
    RunSeconds(5);
    ASSERT_TRUE(PressPlay());
    EXPECT_TRUE(RunUntilEvent("TutorialStrafeBegin", 30));
}

}
