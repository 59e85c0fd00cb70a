/*
 * Plays whole runs by touch and checks the screens around them: pause, revive, results, boosters,
 * head starts and the daily reward. The tests install a new player, steer with the autopilot or
 * let the runner crash, tap buttons by name, and then compare the event log with wallets, scores
 * and inventory. The log keeps growing until a test clears it, so a check for a missing event
 * covers everything since the last Clear. Some tests call a page's action or set a value directly,
 * where touches alone would not reach the case.
 */
#include "common/AppModes.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "core/systems/ProcessManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Package.h"
#include "engine/ui/CanvasGroup.h"
#include "menus/boosters/MenuBoosters.h"
#include "menus/characters/lists/RunSummaryCard.h"
#include "menus/mainmenu/Dialog_QuitConfirmation.h"
#include "menus/revive/MenuReviveScreen.h"
#include "menus/triggers/MenuTriggers.h"
#include "play/PlayedGameTest.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/collectables/DailyCollectibleProgression.h"
#include "progress/collectables/DailyCollectibleReward.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StorePurchases.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "run/hud/display/HudDisplay.h"
#include "run/hud/gestures/GesturesHUD.h"
#include "run/hud/score/HudContent_FriendDisplay.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/Boosters.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "run/score/ScoreTracker.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/OverlayRoot.h"
#include "shell/stacks/OverlaySystem.h"
#include "support/LiveEvents.h"

using testing::ElementsAre;

namespace {

using enum PowerUpType;

int Owned(PowerUpType type) { return PowerUpsInventory::GetPowerUpCount(type, "Zolt"); }
// The count is a change and not a new total, so boosters that the player already owns are kept.
void Give(PowerUpType type, int count) {
    PowerUpsInventory::ModifyPowerUpCount(type, "Zolt", count, "Debug", "", false);
}

std::vector<std::string> OpenOverlays() {
    std::vector<std::string> names;
    for (const Ref<OverlayRoot> overlay : OverlaySystem::Instance().GetOpenOverlays()) names.push_back(overlay->Name());
    return names;
}

// A daily event whose current day is complete.
struct CompleteDay : Tracked, IDailyCollectibleDataAdapter {
    // The 7 is the amount of the reward, which the last test expects to find in the star ring
    // wallet. The member's own initialiser has already created the reward when this body runs.
    explicit CompleteDay(std::string_view entry) { reward->InitialiseShopReward(entry, 7); }

    bool FillData(DailyCollectibleData& data) override {
        data.eventParams.dailyRewards = {reward};
        data.assetData = std::make_shared<DailyCollectibleAssetData>(DailyCollectibleAssetData{
            .trackItems = {{.identifier = "Gift", .collectibleItem = Package::Load<Object>("daily_collectible")}},
            .rewardFlowPrefab = Package::Load<Object>("daily_reward_flow")});
        // One day with one item is set up before item 0 is marked as collected, which completes
        // the day.
        data.progression = std::make_shared<DailyCollectibleProgression>("Test", "1");
        data.progression->InitialiseNumberOfDays(1, 1);
        data.progression->InitialiseCollectibleState(1);
        data.progression->EnsureValidDayStartTime();
        data.progression->SetCollected(0);
        return true;
    }

    std::shared_ptr<DailyCollectibleReward> reward = std::make_shared<DailyCollectibleReward>();
};

class RunScreensTest : public PlayedGameTest {
protected:
    [[nodiscard]] bool InstallOnAPhone() { return Install(1, {"--size", "360x640"}); }
    // The game goes on during the wait, so in a run the runner keeps running without any steering.
    // The picture is only saved here, not compared with another.
    void Look(std::string_view name, double after) {
        RunSeconds(after);
        SavePicture(name);
    }
};

}

TEST_F(RunScreensTest, CarryARunFromItsStartToTheNextAndHome) {
    ASSERT_TRUE(Install(1) && PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    // Both values are taken before anything can happen in the run, so that later steps can tell a
    // revived race from a new one and can count what the run has paid.
    const std::string race = AppModes::RaceID();
    const int wallet = RingStorage::TotalBankedRings();

    // A pause stops the run, until three seconds after the player resumes it.
    m_events->Clear();
    ASSERT_TRUE(Tap("PauseButton") && ReachPage(MenuEnums::menu_pause));
    const double pausedAt = Clock::Time();
    ASSERT_TRUE(Tap("ResumeButton") && ReachPage(MenuEnums::menu_count_down));
    // The back key during the countdown returns to the pause, and on the pause page it resumes.
    // The countdown must then start afresh, so the three seconds are measured from its second
    // start.
    Play("key Escape");
    ASSERT_TRUE(ReachPage(MenuEnums::menu_pause));
    Play("key Escape");
    ASSERT_TRUE(ReachPage(MenuEnums::menu_count_down));
    const double countFrom = Clock::UnscaledTime();
    ASSERT_TRUE(RunUntilEvent("OnGameResume"));
    EXPECT_NEAR(Clock::UnscaledTime() - countFrom, 3, 0.1);
    // The countdown runs on unscaled time. The game's own time must stand where it stood when the
    // pause began, give or take the frames around the change.
    EXPECT_NEAR(Clock::Time(), pausedAt, 0.04);
    // A tap that leaked through to the runner would need a moment to show up as a roll.
    RunSeconds(0.2);
    EXPECT_FALSE(m_events->Has("EnterMotionRollState")) << "a tap on a button has reached the runner";

    // With a spring jump, the player can no longer lose the rings collected so far. Correct swipes during the jump earn
    // new rings.
    ASSERT_TRUE(FlyUntilEvent("OnSpringDescent"));
    EXPECT_GT(RingStorage::RunBankedRings(), 0);
    // Banking empties the held rings, so the rings held now were earned after it, during the jump.
    EXPECT_GE(RingStorage::HeldRings(), 10);
    EXPECT_THAT(m_events->Lines({"OnBankingStarted", "OnBankingFinished", "DancingRewardFlowFinished"}),
                ElementsAre("OnBankingStarted", "OnBankingFinished", "DancingRewardFlowFinished"));

    // A revive costs a star ring, and the same race goes on.
    ASSERT_TRUE(Die());
    EXPECT_EQ(Clock::Scale(), 1);
    const int starRings = RingStorage::TotalStarRings();
    ASSERT_TRUE(Tap("ReviveButton") && RunUntilEvent("OnZoltResurrection"));
    EXPECT_EQ(RingStorage::TotalStarRings(), starRings - 1);
    EXPECT_EQ(AppModes::RaceID(), race);
    // The log was last cleared before the pause, so this covers the revive too. The
    // OnNewGameStarted that PressPlay waited for is no longer in it.
    EXPECT_FALSE(m_events->Has("OnNewGameStarted"));

    // The end of the run is announced once, and its rings are paid once.
    ASSERT_TRUE(Die());
    const double declinedAt = Clock::UnscaledTime();
    ASSERT_TRUE(Tap("DeclineButton") && PassTheAnimals());
    // The lines reach back to the pause and so include the first death, which must not have
    // announced an end.
    EXPECT_THAT(m_events->Lines({"OnRacingStateChanged", "OnGameFinished"}),
                ElementsAre("OnRacingStateChanged false", "OnGameFinished"));
    // Paying twice would leave the wallet above this sum. For example, 100 rings before the run
    // and 40 banked in it must give 140, not 180.
    EXPECT_EQ(RingStorage::TotalBankedRings(), wallet + RingStorage::RunBankedRings());
    const std::int64_t score = ScoreTracker::CurrentScore();
    EXPECT_GE(score, PlayerStats::GetDistance(PlayerStats::DistanceNames::DistanceRun_Run));
    // The player is new, so the first finished run is also the best one.
    EXPECT_EQ(ScoreTracker::HighScore(), score);

    ASSERT_TRUE(Tap("AgainButton") && RunUntilEvent("GameOverFlowEnd"));
    // The back key must not stop the new run while it is being prepared.
    Play("key Escape");
    ASSERT_TRUE(RunUntil([] { return AppModes::InGame() && !AppModes::PreparingGame(); }));
    // The limit covers the whole way from declining the revive to running again, including the
    // waits inside Tap.
    EXPECT_LT(Clock::UnscaledTime() - declinedAt, 5);
    EXPECT_NE(AppModes::RaceID(), race);
    EXPECT_EQ(ScoreTracker::CurrentScore(), 0);

    // An offer of a revive runs out if the player ignores it.
    ASSERT_TRUE(Die() && PassTheAnimals());
    ASSERT_TRUE(Tap("HomeButton") && ReachMenu());

    const std::int64_t best = ScoreTracker::HighScore();
    EXPECT_GE(best, score);
    ASSERT_TRUE(ComeBack());
    EXPECT_EQ(ScoreTracker::HighScore(), best);
}

TEST_F(RunScreensTest, ARunGivenUpInASpringLeavesNothingBehind) {
    ASSERT_TRUE(InstallOnAPhone());
    for (const std::string_view moment : {"OnBankingStarted", "OnBankingFinished", "OnSpringDescent"}) {
        ASSERT_TRUE(PressPlay() && FlyUntilEvent(moment));
        // The sum is taken as soon as the moment is reached. Banking may still add rings before
        // the player quits, so the later check only demands that none of these are lost.
        const int paid = RingStorage::TotalBankedRings() + RingStorage::RunBankedRings();
        Look(moment, 1);
        ASSERT_TRUE(Tap("PauseButton") && Tap("QuitButton") && ReachMenu());
        // The score is read in the menu and again a second later, to catch any part of the spring
        // that still counts points after the run was given up.
        const std::int64_t score = ScoreTracker::CurrentScore();
        RunSeconds(1);
        EXPECT_EQ(ScoreTracker::CurrentScore(), score) << moment;
        EXPECT_GE(RingStorage::TotalBankedRings(), paid) << moment;
        EXPECT_THAT(OpenOverlays(), testing::Each(testing::Not(testing::AnyOf("Hud", "TopBar", "Dance", "PreRun"))))
            << moment;
    }
}

TEST_F(RunScreensTest, RevivesGrowDearerAndNoneIsSoldTooLate) {
    ASSERT_TRUE(InstallOnAPhone() && PressPlay());
    RingStorage::AwardStarRings(100, "Debug");
    Give(FreeRevive, 1);
    // The free revive goes first, at no price. The price then starts at 1 and doubles each time: 1
    // + 2 + 4 + 8 + 16 = 31 star rings, which the 100 awarded above can pay.
    for (const int price : {0, 1, 2, 4, 8, 16}) {
        ASSERT_TRUE(Die());
        const int before = RingStorage::TotalStarRings();
        Look("Revive", 1);
        ASSERT_TRUE(Tap(price == 0 ? "FreeReviveButton" : "ReviveButton") && RunUntilEvent("OnZoltResurrection"));
        EXPECT_EQ(before - RingStorage::TotalStarRings(), price);
    }

    ASSERT_TRUE(Die() && Tap("VideoReviveButton") && RunUntilEvent("OnZoltResurrection", 40));
    // Neither the free revive nor the one for a video adds to this sum.
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::RevivesPaidCurrencyTotal_Run), 31);

    // The revive page stays until the curtain has closed, but must not sell a revive any more.
    ASSERT_TRUE(Die() && RunUntilEvent("OnContinueGameCancel"));
    const int left = RingStorage::TotalStarRings();
    m_events->Clear();
    // The action is called directly, so the test does not depend on whether the button can still
    // be tapped. The log is cleared just before, so an OnContinueGameOk could only come from this
    // late request.
    Scene::FindFirst<MenuReviveScreen>()->Action_UseKorvexRevive();
    Play("key Escape");
    ASSERT_TRUE(ReachPage(MenuEnums::menu_animal_screen));
    EXPECT_EQ(RingStorage::TotalStarRings(), left);
    EXPECT_THAT(m_events->Lines({"OnContinueGameOk", "OnDialogShown"}), testing::IsEmpty());
}

TEST_F(RunScreensTest, AVideoThatTheStoreRefusesLeavesTheOtherButtonsFree) {
    ASSERT_TRUE(Install(1) && PressPlay() && Die());
    RunSeconds(0.5);
    StorePurchases::BlockFuturePurchases();
    Scene::FindFirst<MenuReviveScreen>()->Action_UseVideoRevive();
    ASSERT_TRUE(m_events->Has("VideoReviveRequested"));
    // The refused request must not leave the page waiting for an answer. The limit of one second
    // asks for a prompt reaction to the button, not just for an offer that ends some time.
    EXPECT_TRUE(Tap("DeclineButton") && RunUntilEvent("OnContinueGameCancel", 1));
}

TEST_F(RunScreensTest, TheBackKeyAsksWhetherToQuitInsteadOfReviving) {
    ASSERT_TRUE(Install(1));
    // The player can afford a revive, so a back key that triggered one would succeed and be
    // noticed.
    RingStorage::AwardStarRings(50, "Debug");
    ASSERT_TRUE(PressPlay() && Die());
    RunSeconds(1);
    m_events->Clear();
    Play("key Escape");
    RunSeconds(10); // the countdown waits while the dialog is open
    EXPECT_TRUE(DialogStack::CurrentDialog().As<Dialog_QuitConfirmation>());
    EXPECT_FALSE(m_events->Has("OnContinueGameCancel"));
    Play("key Escape");
    EXPECT_TRUE(RunUntilEvent("OnContinueGameCancel"));
}

TEST_F(RunScreensTest, TheOfferOfAReviveAndThePlayedTimeWaitWhileTheWindowIsMinimised) {
    ASSERT_TRUE(Install(1) && PressPlay() && Die());
    World::SetPaused(true);
    // The total is read after the pause has begun, so even one second counted during the 15 would
    // change it.
    const int played = PlayerStats::GetTimePlayedTotal_Seconds();
    RunSeconds(15);
    EXPECT_EQ(PlayerStats::GetTimePlayedTotal_Seconds(), played);
    EXPECT_FALSE(m_events->Has("OnContinueGameCancel"));
    World::SetPaused(false);

    // The same offer must still be open after the first wait, because the second half of the test
    // goes on with it. It then runs out only once the focus is back.
    World::SetFocus(false); // the player is in another window
    RunSeconds(15);
    EXPECT_FALSE(m_events->Has("OnContinueGameCancel"));
    World::SetFocus(true);
    EXPECT_TRUE(RunUntilEvent("OnContinueGameCancel"));
}

// Above a spring, the runner waits until the HUD has shown the banked rings and the rewards of the dance.
TEST_F(RunScreensTest, TheRunnerComesDownWhateverHappensAboveASpring) {
    ASSERT_TRUE(Install(1));
    const GameServerAPI::EventEffectSpringRewards gems{.uniqueId = "springs",
                                                       .gemAwardWeighting = 1,
                                                       .gemAwardRounding = 1,
                                                       .gemAwardQuantities = {GameServerAPI::AwardQuantities{5, 5}}};
    StartEvent({"springs", {gems}});
    // The three springs are a plain one, one without held rings to bank, and one whose HUD is
    // hidden, so that nothing on the screen can report that the banking or the dance is done.
    const struct {
        std::string_view pausedAt;
        bool hasRings, hasHud;
    } springs[] = {
        {"OnSpringStart", true, true}, {"SpringGestureSuccess", false, true}, {"OnSpringStart", true, false}};
    ASSERT_TRUE(PressPlay());
    // All three springs belong to one run, which a crash in between would end.
    Zolt::Tracker()->SetInvulnerable(true);
    for (const auto& [pausedAt, hasRings, hasHud] : springs) {
        const int gemsBefore = GemStorage::TotalCount(), pauses = m_events->Count(pausedAt);
        ASSERT_TRUE(FlyUntil(
            [&] {
                // The autopilot may pick up rings on the way, so they are taken away in each frame
                // until the chosen moment.
                if (!hasRings) RingStorage::SetHeldRings(0);
                return m_events->Count(pausedAt) > pauses;
            },
            90));
        HudDisplay::SetDisplayHud(hasHud);
        ASSERT_TRUE(Tap("PauseButton") && ReachPage(MenuEnums::menu_pause));
        ASSERT_TRUE(Tap("ResumeButton") && RunUntilEvent("OnGameResume"));
        // A runner who waits for a report that never comes would still be up there after 12
        // seconds.
        EXPECT_TRUE(FlyUntil([] { return !Zolt::Tracker()->IsSpringJumping(); }, 12)) << pausedAt << hasRings << hasHud;
        // Each spring has to pay 15 gems, three times the 5 of the award, even if it was paused or
        // had no HUD.
        EXPECT_EQ(GemStorage::TotalCount(), gemsBefore + 15);
    }
}

TEST_F(RunScreensTest, ThePlainArrowComesBackWhereItWasHidden) {
    ASSERT_TRUE(Install(1) && PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    // Returns an empty Ref while no arrow is on the screen, which the checks below use as the sign
    // for hidden.
    const auto shown = [] { return Scene::FindFirst<GesturesHUD>()->GetObject().FindBelow<ClipPlayer>(); };
    GesturesHUD::ShowGesture(CartesianDir::Up);
    GesturesHUD::ShowGesture(CartesianDir::Left);
    RunSeconds(0.3);
    // Hiding twice must be undone by showing once, so hiding can't be a matter of counting calls.
    // No frame runs in this loop, so the clip should still stand near 0.3 seconds when the arrow
    // is back.
    for (const bool hidden : {false, true, true, false}) {
        GesturesHUD::SetHidden(hidden);
        ASSERT_EQ(!shown(), hidden);
    }
    EXPECT_EQ(shown()->Name(), "Left");
    EXPECT_NEAR(shown()->State("nudge")->Time(), 0.3, 0.05);
    GesturesHUD::ShowGesture(CartesianDir::None);
    EXPECT_FALSE(shown());
}

// In a pause, the game's time stands still, but the page must still move.
TEST_F(RunScreensTest, ThePausePageBringsItsCardsInAndItsButtonOut) {
    ASSERT_TRUE(InstallOnAPhone() && PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    // The page shows a card only if the run has collected some, so the test adds two by hand.
    CharacterCardSystem::Instance().AddCardsToPlayerInventory("Ottel", 2, CharacterCardSystem::CollectedInRun);
    ASSERT_TRUE(Tap("PauseButton"));
    Look("Pause", 2);
    // A failed tap means that the button has left the screen.
    EXPECT_FALSE(m_hand.Tap("PauseButton"));
    const Ref<RunSummaryCard> card = Scene::FindFirst<RunSummaryCard>();
    ASSERT_TRUE(card);
    // The fade must have ended within the two seconds of Look, although the game's time did not
    // move.
    EXPECT_EQ(card->GetObject().Parent()->Get<CanvasGroup>().Alpha(), 1);
}

TEST_F(RunScreensTest, BoostersAreUsedUpByTheirRunAndForgottenAtHome) {
    // A first run without boosters sets the best score that the boosted run has to beat.
    ASSERT_TRUE(InstallOnAPhone() && PressPlay() && Die() && Tap("DeclineButton") && PassTheAnimals());
    const std::int64_t oldBest = ScoreTracker::HighScore();
    Give(Booster_SpringBonus, 2);
    Give(Booster_GoldenEnemy, 1);
    // Awards only the difference, so the wallet holds exactly 500: with 120 rings, 380 are added.
    // The spring and golden boosters are owned already, so the rings pay for the score booster,
    // and none are left.
    RingStorage::AwardRings(500 - RingStorage::TotalBankedRings(), "Debug");
    ASSERT_TRUE(Tap("BoostersButton") && Tap("SpringBooster") && Tap("ScoreBooster") && Tap("GoldenBooster"));
    Look("Boosters", 0.5);
    EXPECT_EQ(RingStorage::TotalBankedRings(), 0);

    ASSERT_TRUE(Tap("RunButton") && RunUntilEvent("OnNewGameHudShown"));
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::BoostersUsed_Run), 3);
    // Of two spring boosters one is left, while the golden one and the bought score booster are
    // used up: 1 + 0 + 0.
    EXPECT_EQ(Owned(Booster_SpringBonus) + Owned(Booster_ScoreMultiplier) + Owned(Booster_GoldenEnemy), 1);
    Look("Hud", 1.5);
    ASSERT_TRUE(FlyUntilEvent("OnSpringDescent") && Die());
    const std::int64_t ownScore = ScoreTracker::CurrentScore();
    ASSERT_TRUE(Tap("DeclineButton") && PassTheAnimals() && Tap("Confirm")); // closes the reward for a new best score
    Look("Results", 1.5);
    // The bonus is cut to a whole number before it is added. With a multiplier of 0.1, a score of
    // 1005 would get 100 more and end at 1105.
    EXPECT_EQ(ScoreTracker::HighScore(), ownScore + std::int64_t(ownScore * Boosters::ScoreMultiplier()));
    EXPECT_GT(ScoreTracker::HighScore(), oldBest);
    EXPECT_EQ(m_events->Count("HighScoreAchieved"), 1);
    EXPECT_EQ(Boosters::GetNumberOfSelectedBoosters(), 1) << "the one that he still owns";

    ASSERT_TRUE(Tap("HomeButton") && ReachMenu());
    EXPECT_EQ(Boosters::GetNumberOfSelectedBoosters(), 0);
    EXPECT_EQ(Owned(Booster_SpringBonus), 1);
}

TEST_F(RunScreensTest, TheBoostersPageFillsItsSlotsOnRequest) {
    ASSERT_TRUE(Install(1));
    Give(Booster_SpringBonus, 1);
    Give(Booster_GoldenEnemy, 1);
    // The request is made before the page exists. The page has to remember it and select the owned
    // boosters when it opens, without a tap on them.
    MenuBoosters::RequestFillBoosters();
    ASSERT_TRUE(Tap("BoostersButton"));
    RunSeconds(1);
    EXPECT_TRUE(Boosters::IsBoosterSelected(Booster_SpringBonus) && Boosters::IsBoosterSelected(Booster_GoldenEnemy));
}

TEST_F(RunScreensTest, ABoosterBeyondThePlayersRingsComesWithThePackThatHeIsOffered) {
    // The new player can't pay for the booster and gets an offer instead. Closing it must leave
    // the booster unselected.
    ASSERT_TRUE(Install(1) && Tap("BoostersButton") && Tap("ScoreBooster") && Tap("Close") && Tap("Confirm"));
    RunSeconds(1);
    EXPECT_EQ(Boosters::GetNumberOfSelectedBoosters(), 0);

    ASSERT_TRUE(Tap("ScoreBooster"));
    RunSeconds(1);
    Play("tap 0.5 0.35"); // the button that buys the pack
    ASSERT_TRUE(RunUntil([] { return Boosters::IsBoosterSelected(Booster_ScoreMultiplier); }));
    // The booster from the pack is owned and selected here, but becomes active only with the run.
    EXPECT_EQ(Owned(Booster_ScoreMultiplier), 1);
    RunSeconds(3);
    ASSERT_TRUE(Tap("RunButton") && RunUntilEvent("OnNewGameHudShown"));
    EXPECT_TRUE(Boosters::IsBoosterActive(Booster_ScoreMultiplier));
}

TEST_F(RunScreensTest, TheReviveNamesOnlyARivalWhoIsStillAhead) {
    const auto namesRival = [this] {
        // Gives the page a moment to fill in its text before the rival's line is looked up.
        RunSeconds(0.2);
        Object& page = Scene::FindFirst<MenuReviveScreen>()->GetObject();
        return page.FindChild("SafeZone/Content/Panel/Stakes/Rival")->Active();
    };
    ASSERT_TRUE(Install(1) && PressPlay() && Die());
    EXPECT_TRUE(namesRival());
    // Waiting for the death itself, before the page opens, leaves time to change the score while
    // the runner can no longer earn points.
    ASSERT_TRUE(Tap("ReviveButton") && RunUntilEvent("OnZoltResurrection") && RunUntilEvent("OnZoltDeath", 60));
    const Leaderboards::Entry* rival = HudContent_FriendDisplay::CurrentFriend();
    ASSERT_TRUE(rival);
    // The rival's whole score comes on top of the player's own, so the sum can't be below the
    // rival's.
    ScoreTracker::Instance()->AddToScore(int(rival->m_score), ScoreTracker::ScoreNotify::None);
    ASSERT_TRUE(Die());
    EXPECT_FALSE(namesRival());
}

TEST_F(RunScreensTest, AHeadStartIsOfferedAndTheBoostBarFollowsIt) {
    ASSERT_TRUE(InstallOnAPhone());
    Give(SuperHeadStart, 1);
    ASSERT_TRUE(PressPlay());
    ASSERT_TRUE(RunUntilEvent("PreRunRotationFinished"));
    Look("PreRun", 1.3);
    // Has searches the whole log, so the HUD also counts if it appeared while the picture before
    // was being taken.
    ASSERT_TRUE(RunUntil([this] { return m_events->Has("OnNewGameHudShown"); }));
    Look("HeadStartOffer", 0.5);
    ASSERT_TRUE(Tap("SuperHeadStartButton") && RunUntilEvent("HeadStartFinished", 30));
    EXPECT_EQ(Owned(SuperHeadStart), 0);
    EXPECT_TRUE(FlyUntilEvent("OnVriskStarted"));
}

TEST_F(RunScreensTest, ASecondFingerPressesTheButtonsOfTheRunWhileTheFirstSteers) {
    ASSERT_TRUE(InstallOnAPhone());
    Give(HeadStart, 1);
    ASSERT_TRUE(PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    // This finger is never lifted, so the taps that follow have to work beside it.
    Input::PutFingerDown(0, {0.5f, 0.5f});
    EXPECT_TRUE(Tap("HeadStartButton") && RunUntilEvent("HeadStartActivated"));
    EXPECT_TRUE(Tap("PauseButton") && ReachPage(MenuEnums::menu_pause));
}

TEST_F(RunScreensTest, TheDaysRewardIsPaidOnceAndTheRunEndsWhateverItIs) {
    for (const std::string_view entry : {"Single Star Reward", "Ottel", "No Such Entry"}) {
        SCOPED_TRACE(entry);
        // A new player for each entry keeps the reward of one round out of the next.
        ASSERT_TRUE(InstallOnAPhone());
        std::optional<ExpectedErrors> errors;
        // Only the unknown entry may report errors. The object lives until the end of the round,
        // so the run's end is covered too.
        if (entry == "No Such Entry") errors.emplace();
        CompleteDay event(entry);
        // Each install starts the game anew, so the system has to be fetched again in each round.
        DailyCollectibleSystem& daily = *ProcessManager::GetSystem<DailyCollectibleSystem>();
        daily.HandleDailyCollectibleDataAcquire(&event, false);
        ASSERT_TRUE(PressPlay() && Die());
        const int starRings = RingStorage::TotalStarRings();
        ASSERT_TRUE(Tap("DeclineButton"));
        // An unknown entry has nothing to collect, so the flow must go on by itself.
        if (!errors) {
            Look(entry, 2.5);
            ASSERT_TRUE(Tap("CollectButton"));
        }
        RunSeconds(5);
        if (DialogStack::IsDialogShown()) Play("key Escape"); // closes the dialog that presents the character
        EXPECT_TRUE(ReachPage(MenuEnums::menu_animal_screen));
        EXPECT_FALSE(daily.IsRewardDue());
        // The star reward must add its 7 exactly once, and the other two entries must leave the
        // star rings alone.
        EXPECT_EQ(RingStorage::TotalStarRings() - starRings, entry == "Single Star Reward" ? 7 : 0);
    }
}
