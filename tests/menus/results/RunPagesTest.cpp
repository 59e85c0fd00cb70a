/*
 * Plays real runs and checks the pages around them: boosters, animals, run summary, results and
 * the reward for a best score, and also how the runner looks while he boosts. A run starts with
 * PressPlay and goes on until an event or a condition, and where the results matter it ends with
 * Die and the button that declines to continue. The steps are joined with && inside ASSERT_TRUE,
 * so the first that fails ends the test before later taps land on the wrong page.
 */
#include "common/events/LoadEvent.h"
#include "common/localisation/LanguageUtils.h"
#include "common/saves/PropertyStore.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/Text.h"
#include "menus/results/GameOverScreen.h"
#include "play/PlayedGameTest.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/powerups/Boosters.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "run/score/ScoreTracker.h"
#include "services/server/VriskServer.h"
#include "services/tuning/GameData.h"
#include "shell/stacks/DialogStack.h"

using testing::ElementsAre;

namespace {

using enum PowerUpType;

class RunPagesTest : public PlayedGameTest {
protected:
    // Returns an empty text for a hidden label, so a comparison with "" means that the player
    // doesn't see it. The path must lead to an object that exists, because the result is used
    // without a check.
    static std::string ResultsText(std::string_view path) {
        Object& panel = *Scene::FindFirst<GameOverScreen>()->GetObject().FindChild("SafeZone/Content/Panel");
        const Ref<Object> label = panel.FindChild(path);
        return label->Active() ? label->Get<Text>().GetText() : "";
    }
};

}

TEST_F(RunPagesTest, ABoosterTakenOutMakesRoomAndStaysThePlayers) {
    ASSERT_TRUE(Install(1));
    // One of each is enough, since choosing a booster doesn't use it up.
    for (const PowerUpType booster : {Booster_SpringBonus, Booster_EnemyComboBonus, Booster_RingStreakBonus})
        PowerUpsInventory::ModifyPowerUpCount(booster, "Zolt", 1, "Debug", "", false);
    ASSERT_TRUE(Tap("BoostersButton") && ReachPage(MenuEnums::menu_boosters));
    for (const char* booster : {"SpringBooster", "ComboBooster", "StreakBooster"}) ASSERT_TRUE(Tap(booster)) << booster;
    RunSeconds(0.2);
    ASSERT_EQ(Boosters::GetNumberOfSelectedBoosters(), 3);

    ASSERT_TRUE(Tap("First/RemoveButton"));
    RunSeconds(0.2);
    // The other two move up, so the free place is always the last one. The booster chosen next
    // therefore goes to the end and not back to its old first place.
    EXPECT_THAT(Boosters::GetSelectedBoosters(), ElementsAre(Booster_EnemyComboBonus, Booster_RingStreakBonus, None));
    EXPECT_EQ(PowerUpsInventory::GetPowerUpCount(Booster_SpringBonus, "Zolt"), 1);

    ASSERT_TRUE(Tap("SpringBooster"));
    RunSeconds(0.2);
    EXPECT_THAT(Boosters::GetSelectedBoosters(),
                ElementsAre(Booster_EnemyComboBonus, Booster_RingStreakBonus, Booster_SpringBonus));
}

TEST_F(RunPagesTest, ARunWithoutAnimalsAndSpringsTellsWhatWasMissed) {
    ASSERT_TRUE(Install(1) && PressPlay() && Die() && Tap("DeclineButton"));
    ASSERT_TRUE(ReachPage(MenuEnums::menu_animal_screen, 20));
    RunSeconds(0.5);
    // The button must not react this early, so that a hasty tap doesn't skip the page. Four
    // seconds later it does.
    EXPECT_FALSE(m_hand.Tap("NextButton"));
    RunSeconds(4);
    SavePicture("NoAnimals");
    ASSERT_TRUE(Tap("NextButton") && ReachPage(MenuEnums::menu_game_over));
    RunSeconds(2);
    SavePicture("ResultsNoSpring");
    EXPECT_EQ(ResultsText("Rings/Tip"), "Reach a spring to keep your rings!");
}

TEST_F(RunPagesTest, AVideoDoublesTheRingsOfARunOnceAndSaysSo) {
    ASSERT_TRUE(Install(1));
    // This booster doubles the rings of the run. After that, the video doubles them again.
    PowerUpsInventory::ModifyPowerUpCount(DoubleRing, "Zolt", 1, "Debug", "", false);
    // The runner has to reach a spring before he dies, because only then are the rings of the run
    // kept.
    ASSERT_TRUE(PressPlay() && FlyUntilEvent("OnSpringDescent") && Die());
    ASSERT_TRUE(Tap("DeclineButton") && PassTheAnimals());
    // Both are read before the video, and the rings of the run already include the booster's
    // doubling.
    const int banked = RingStorage::RunBankedRings(), wallet = RingStorage::TotalBankedRings();
    ASSERT_GT(banked, 0);
    RunFrames(1);
    EXPECT_EQ(ResultsText("Rings/DoublerButton/Face/Label"), "x2");
    // Joining the two texts checks with one comparison that both labels are hidden while the video
    // is on offer.
    EXPECT_EQ(ResultsText("Rings/Factor") + ResultsText("Rings/Tip"), "");

    ASSERT_TRUE(Tap("DoublerButton") && RunUntilEvent("UpdateAdDoubleRings", 40));
    // The video pays the rings of the run once more. With 50 of them and 300 in the wallet, the
    // wallet holds 350 and the page counts up to 100.
    EXPECT_EQ(RingStorage::TotalBankedRings(), wallet + banked);
    RunSeconds(4);

    // A visit to the boosters changes nothing on the page, but makes the game generate another track.
    m_events->Clear();
    ASSERT_TRUE(Tap("BoostersButton") && ReachPage(MenuEnums::menu_boosters));
    ASSERT_TRUE(Tap("BackButton") && RunUntilEvent("OnTrackGenerationComplete"));
    RunSeconds(1);
    SavePicture("ResultsDoubled");
    // The page was left and shown again, and still it must not offer the video a second time. Its
    // factor is the booster's 2 times the video's 2.
    EXPECT_FALSE(m_hand.Tap("DoublerButton"));
    EXPECT_EQ(ResultsText("Rings/Count/Value"), LanguageUtils::FormatNumber(2 * banked));
    EXPECT_EQ(ResultsText("Rings/Factor"), "x4");
}

TEST_F(RunPagesTest, TheFirstBeatenBestScoreBringsAStarRing) {
    ASSERT_TRUE(Install(1));
    // A best score of 1 is beaten in any real run. The load event makes the game read the changed
    // property, as if the save had just been loaded.
    PropertyStore::Store(ScoreTracker::HighestScoreSavedProperty, 1);
    LoadEvent::GenerateEvent(PropertyStore::GetActiveProperties());
    for (const bool isFirst : {true, false}) {
        ASSERT_TRUE(PressPlay() && FlyUntil([] { return ScoreTracker::HighScoreAchieved(); }, 60) && Die());
        const int before = RingStorage::TotalStarRings(); // the runner may have collected some
        ASSERT_TRUE(Tap("DeclineButton") && PassTheAnimals());
        RunSeconds(1);
        EXPECT_EQ(DialogStack::GetDialogShown() == "Star Ring Reward", isFirst);
        // The flag counts as 1 or 0 here, so the first round pays one star ring and the second
        // none.
        EXPECT_EQ(RingStorage::TotalStarRings(), before + isFirst);
        if (isFirst) SavePicture("FirstHighScore");
        if (isFirst) ASSERT_TRUE(Tap("Confirm") && Tap("HomeButton") && ReachMenu());
    }
}

TEST_F(RunPagesTest, TheCardsOfARunComeBeforeItsAnimalsIfTheTuningSaysSo) {
    ASSERT_TRUE(Install(1));
    const GameData& tuning = ProcessManager::GetSystem<VriskServer>()->GetGameData();
    // The game only hands out its tuning as const, so the cast is needed to switch the summary on
    // for this test.
    const_cast<GameData_RunSummary&>(tuning.RunSummary()).showInGameOverFlow = true;
    ASSERT_TRUE(PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    // The cards have to come while the run is on, and marked as collected in it, to appear in its
    // summary. That is why the test waits for the HUD first.
    CharacterCardSystem::Instance().AddCardsToPlayerInventory("Ottel", 2, CharacterCardSystem::CollectedInRun);
    ASSERT_TRUE(Die() && Tap("DeclineButton") && ReachPage(MenuEnums::menu_run_summary, 20));
    RunSeconds(2);
    ASSERT_TRUE(Tap("NextButton"));
    // Escape right after the summary must not break the chain of pages: the animals still have to
    // follow.
    Play("key Escape");
    EXPECT_TRUE(PassTheAnimals());
}

TEST_F(RunPagesTest, TheRunnerGlowsForAsLongAsHeBoosts) {
    ASSERT_TRUE(Install(1, {"--size", "360x640"}) && PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    // Both looks hang below the runner's mesh, and one of them at a time may be active. The checks
    // therefore ask for one and against the other.
    const auto isOn = [](std::string_view look) { return Zolt::MeshTransform()->FindChild(look)->Active(); };
    EXPECT_TRUE(isOn("Look") && !isOn("BoostLook"));
    VriskMeter::Instance()->IncreaseVriskValue(1);
    // The button starts a boost only once the filled meter allows it, which may take some frames.
    ASSERT_TRUE(RunUntil([] { return VriskMeter::Instance()->CanVriskMeterBeTriggered(); }));
    ASSERT_TRUE(Tap("BoostButton") && RunUntilEvent("OnVriskStarted"));
    RunSeconds(0.5);
    SavePicture("Boost");
    EXPECT_TRUE(isOn("BoostLook") && !isOn("Look"));
    // Keeps the runner flying until the boost ends by itself, so the change back isn't caused by a
    // death.
    ASSERT_TRUE(FlyUntilEvent("OnVriskFinished"));
    EXPECT_TRUE(isOn("Look") && !isOn("BoostLook"));
}
