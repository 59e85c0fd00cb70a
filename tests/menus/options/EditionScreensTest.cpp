/*
 * Boots the whole game to test deleting an account, support mail, connection details, level
 * presets, a marked account and a few small dialogs. Several tests boot more than once, because
 * the save and the preferences outlast a boot and the next boot shows what was really kept or
 * wiped. The offline arguments start the game without its server. The screens are worked through
 * played taps, with time in between for the next element to appear.
 */
#include "common/bundles/Hosts.h"
#include "common/events/EventDispatch.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "core/routines/QVCoroutine.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/LocalAnswers.h"
#include "engine/io/Preferences.h"
#include "engine/io/Urls.h"
#include "engine/ui/Text.h"
#include "menus/account/QZDialogDeleteDataConfirmation.h"
#include "menus/options/QZMenuMainLevelAdjusController.h"
#include "menus/rewards/QZUserRatingDialogs.h"
#include "progress/characters/CharacterState.h"
#include "progress/wallets/RingStorage.h"
#include "run/bosses/QZAudioMessage.h"
#include "services/platform/identity/UserIdentification.h"
#include "services/server/ServerIdentifiers.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"
#include "support/BootedGameTest.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Passed to Boot by the tests that compare the game without its server to the game with one.
const std::vector<std::string> offline{"--set", "game-server="};
const std::string account = ServerIdentifiers::DigestOf("local"); // the game may only show this digest of the account

class EditionScreensTest : public BootedGameTest {
protected:
    // The wait gives a dialog time to open before the next tap looks for something in it. A short
    // wait makes two taps count as a double tap.
    void Tap(std::string_view element, double wait = 0.5) {
        Play(fmt::format("tap {}", element));
        RunSeconds(wait);
    }
    void Earn(int rings) { RingStorage::AwardRings(rings, "Test"); }
    // Goes through both questions and confirms the second. A failed ASSERT leaves only this
    // helper, so the calling test would still go on with its next line.
    void DeleteAccount() {
        constexpr std::string_view confirm = "DeleteAccountDialog/SafeZone/Panel/Buttons/Confirm";
        Tap("OptionsButton");
        Tap("DeleteAccount");
        Tap(confirm, 0.1);
        Tap(confirm, 1); // the second tap of a double tap
        // A double tap may lead to the second question but must not answer it as well. The tap
        // below, a second later, does that.
        ASSERT_EQ(DialogStack::GetDialogShown(), QZDialogDeleteDataConfirmation::QZIdentifier);
        Tap(confirm);
    }
    // Waits until the game itself asks to quit, then takes it down. The events are released first,
    // while the game they belong to still exists.
    void AwaitQuit() {
        ASSERT_TRUE(RunUntil([this] { return m_game->HasQuit(); }));
        m_events.reset();
        m_game.reset();
    }
};

// Without a server the deletion ends in an information dialog, and the 777 rings are still there
// at the next boot. With a server the game quits after the deletion, and the boot after that
// starts with 0 rings.
TEST_F(EditionScreensTest, AnAccountIsDeletedOnlyWithItsServer) {
    ASSERT_TRUE(Boot(offline));
    Earn(777);
    DeleteAccount();
    EXPECT_EQ(DialogStack::GetDialogShown(), "General Info Dialog");

    ASSERT_TRUE(Boot({"--set", "game-server=https://server.zoltvrisk.invalid/"}));
    EXPECT_EQ(RingStorage::TotalBankedRings(), 777);
    DeleteAccount();
    // The game quits only after this dialog is gone, so it has to be closed before the wait for
    // the end.
    DialogStack::HideDialog();
    AwaitQuit();
    ASSERT_TRUE(Boot());
    EXPECT_EQ(RingStorage::TotalBankedRings(), 0);
}

TEST_F(EditionScreensTest, OfflineOnlyTheMailThatNeedsNoAccountOpens) {
    ASSERT_TRUE(Boot(offline));
    Tap("OptionsButton");
    Tap("Support");
    Tap("DeleteAccount");
    Tap("AskSupport");
    // The list has exactly one entry, so only "Support" has opened a mail, and "AskSupport" shows
    // its tip instead. The address is percent-encoded: %20 is a space, %3A a colon and %0A a new
    // line.
    EXPECT_THAT(Device::OpenedAddresses(),
                ElementsAre(AllOf(testing::StartsWith("mailto:support%40zoltvrisk.invalid?subject=Help%20with"),
                                  HasSubstr("%0A%0ALast%20known%20account%3A%20"), HasSubstr("services%3A%20none%0A"),
                                  HasSubstr(UserIdentification::PlayerID()), HasSubstr("Child%3A%20no%0A%0A"))));
    EXPECT_TRUE(Scene::FindByName("AskSupport")->FindChild("Tip")->Active());
    // A block left behind by the mail that didn't open would swallow the player's next touches.
    EXPECT_FALSE(ScreenBlockController::Instance()->IsBlocked());

    ASSERT_TRUE(Boot({"--set", "game-server=https://server.zoltvrisk.invalid/"}));
    Tap("OptionsButton");
    Tap("DeleteAccount");
    Tap("AskSupport");
    // Again there is exactly one entry, so a boot starts the list afresh. This mail names the
    // account, but only by its digest.
    EXPECT_THAT(Device::OpenedAddresses(),
                ElementsAre(AllOf(HasSubstr("Account%3A%20" + account + "%0A"), testing::EndsWith("its%20data.%0A"))));
}

TEST_F(EditionScreensTest, TheConnectionsDetailsCanBeCopied) {
    ASSERT_TRUE(Boot());
    for (const char* element :
         {"OptionsButton", "Documents/Build", "ConnectionDetailsDialog/SafeZone/Panel/Buttons/Confirm"})
        Tap(element);
    // The check covers the beginning of the text and leaves room for further lines after the
    // status. Errors and states that haven't occurred read N/A.
    EXPECT_THAT(Device::Clipboard(),
                testing::StartsWith("Connection state: Connected\nAccount Id: " + account +
                                    "\nServer Url: "
                                    "https://server.zoltvrisk.invalid/\nLast server error: N/A\nLast status: N/A\n"));
}

TEST_F(EditionScreensTest, ALevelPresetWipesTheSaveForGood) {
    ASSERT_TRUE(Boot(offline));
    Earn(777);
    // Writes the 777 rings to the save now, so there is something on disk for the preset to wipe.
    PropertyStore::SaveImmediate();
    Scene::FindFirst<QZMenuMainLevelAdjusController>()->ShowLevelAdJus();
    Tap("LevelPresets/Mid");
    // Has to exist before the tap, because the preset reports its choice as an error on the way to
    // quitting.
    const ExpectedErrors errors;
    Tap("LevelPresetDialog/SafeZone/Panel/Buttons/Confirm", 0);
    AwaitQuit();
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("ClockOkay===Mid")));

    ASSERT_TRUE(Boot(offline));
    EXPECT_EQ(RingStorage::TotalBankedRings(), 0);
    // The chosen preset is kept in the preferences and not in the save, so it outlasts the wipe.
    EXPECT_EQ(Preferences::GetInt(QZLevelAdjusDialogs::QZLevelAdjusTypeTag), int(LevelAdjusType::Mid));
}

TEST_F(EditionScreensTest, OnlyAMarkedAccountIsGivenEverything) {
    // Launch and ReachMenu are called one by one, so the local answer is in place before the game
    // reaches its menu.
    Launch();
    std::string list = R"({"openIds":{"local":1}})";
    // The handler holds the list by reference. Each later assignment to it changes the next
    // answer, and the string must live as long as the handler can be asked.
    AnswerLocally(Hosts::contentNetwork() + "zoltVrisk/",
                  [&](const LocalRequest&) { return HttpResponse{.code = 200, .body = list}; });
    ASSERT_TRUE(ReachMenu());
    EXPECT_FALSE(CharacterState::CharacterUnlocked("Glimmet")) << "the game never looks by itself";

    // The first two answers don't mark "local" with a 1. The check at the top of a round looks at
    // the round before it, so it proves that neither answer gave any rings. The third answer marks
    // the account, and its effect is checked after the loop.
    for (const char* text : {R"({"openIds":{"local":2}})", "{}", R"({"openIds":{"local":1}})"}) {
        EXPECT_EQ(RingStorage::TotalBankedRings(), 0);
        list = text;
        QVCoroutine::Start(QZMenuMainLevelAdjusController::StartCheckSuperAccount());
        RunFrames(3);
    }
    EXPECT_GE(RingStorage::TotalBankedRings(), 99999);
    EXPECT_TRUE(CharacterState::CharacterUnlocked("Glimmet"));
}

TEST_F(EditionScreensTest, TheSmallScreensDoTheirPart) {
    ASSERT_TRUE(Boot());
    QZAudioMessage::ShowMessage("zolt_ouch", 1);
    // Looks among inactive objects too, so this message must not have made a control at all.
    EXPECT_FALSE(Scene::FindFirst<QZMessageControl>(Include::Inactive));
    QZAudioMessage::ShowMessage("Phase1-2", 3);
    // A message of 3 seconds is still on the screen after 3.4 and gone after 3.6, so its fading is
    // part of what is timed here.
    RunSeconds(3.4);
    EXPECT_EQ(Scene::FindFirst<QZMessageControl>()->GetObject().FindBelow<Text>()->GetText(), "Mind your step!");
    RunSeconds(0.2);
    EXPECT_FALSE(Scene::FindFirst<QZMessageControl>());

    DialogStack::ShowDialog(QZUserRatingDialogs::QZIdentifier);
    RunSeconds(0.5);
    // The fourth star lights up and the fifth stays dark. The rating also leaves a mark in the
    // save.
    Tap("Star4", 1);
    EXPECT_TRUE(Scene::FindByName("Star4")->FindChild("Lit")->Active());
    EXPECT_FALSE(Scene::FindByName("Star5")->FindChild("Lit")->Active());
    EXPECT_TRUE(PropertyStore::GetActiveProperties().GetBool(QZUserRatingDialogs::UserRatingKey));

    // Each round loses the network once. The first loss brings up the dialog, the second must not
    // bring it again.
    for (const char* shown : {"No Network Dialog", ""}) {
        Device::networkReachable.Set(true);
        // The game needs frames between the two changes, or it would never see the network come
        // back and so would see no new loss.
        RunFrames(2);
        Device::networkReachable.Set(false);
        RunFrames(2);
        EXPECT_EQ(DialogStack::GetDialogShown(), shown);
        DialogStack::HideDialog();
    }
    DialogStack::ShowDialog("No Network Dialog");
    Play("0.5 key Escape \n 1.5 tap SafeZone/Panel/Buttons/Confirm");
    AwaitQuit();
}

}
