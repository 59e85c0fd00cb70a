#include "common/AppModes.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveFile.h"
#include "common/saves/SaveText.h"
#include "core/systems/ProcessManager.h"
#include "engine/io/Files.h"
#include "play/PlayedGameTest.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/AchievementTracker.h"
#include "progress/stats/PlayerStats.h"
#include "progress/stats/StatListener.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/Boosters.h"
#include "run/score/ScoreTracker.h"
#include "run/statistics/PlayerStatsTracking.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/obstacles/ObstacleGenerator.h"
#include "shell/stacks/DialogStack.h"
#include "support/AllZones.h"

namespace {

using enum PlayerStats::StatNames;
using enum PlayerStats::DistanceNames;
using StatType = StatListener::StatType;

StatListener& Channel() { return *ProcessManager::GetSystem<StatListener>(); }

// Adds up the amounts that the StatListener reports for one type.
struct Sum : Tracked {
    explicit Sum(StatType type) : type(type) { Channel().RegisterForStat(type, Bind<&Sum::Add>(this)); }
    ~Sum() override { Stop(); }
    void Stop() { Channel().UnregisterForStat(type, Bind<&Sum::Add>(this)); }
    void Add(StatListener::Payload payload) {
        const int* whole = std::get_if<int>(&payload[0]);
        total += whole ? *whole : double(std::get<float>(payload[0]));
        if (silences) silences->Stop();
    }

    StatType type;
    double total = 0;
    Sum* silences = nullptr;
};

class StatisticsTest : public PlayedGameTest {
protected:
    [[nodiscard]] bool RunAndEnd(float metres) {
        if (!PressPlay()) return false;
        Zolt::Tracker()->SetInvulnerable(true);
        const auto farEnough = [&] { return PlayerStats::GetDistance(DistanceRun_Run) >= metres; };
        if (!FlyUntil(farEnough, 200)) return false;
        AppModes::RequestGameOver(/*allowRespawn=*/false);
        return PassTheAnimals() && CloseDialogs() && Tap("HomeButton") && ReachMenu() && CloseDialogs();
    }
    bool CloseDialogs() {
        for (RunSeconds(2); DialogStack::IsDialogShown() && Tap("Confirm");) RunSeconds(2);
        return !DialogStack::IsDialogShown();
    }
};

TEST_F(StatisticsTest, TheChannelAddsUpToTheScoreAndTheDistance) {
    ASSERT_TRUE(Install(1, {"--set", "start-level=3"}));
    const Sum points(StatType::ScorePoints), metres(StatType::RunDistance);
    ASSERT_TRUE(PressPlay() && FlyUntil([] { return PlayerStats::GetDistance(DistanceRun_Run) > 100; }, 20));
    EXPECT_NEAR(ScoreTracker::CurrentScore(), 3 * metres.total, 7);

    ASSERT_TRUE(FlyUntilEvent("OnSpringDescent") && Die());
    EXPECT_EQ(points.total, ScoreTracker::CurrentScore());
    EXPECT_NEAR(metres.total, PlayerStats::GetDistance(DistanceRun_Run), 0.1);
}

TEST_F(StatisticsTest, AVeteransMetresStillCount) {
    constexpr float farEnoughToLoseAStep = 20'000'000;
    ASSERT_TRUE(Install(1));
    PlayerStats::SetDistanceToValue(DistanceRun_Total, farEnoughToLoseAStep);
    ASSERT_TRUE(PressPlay() && FlyUntil([] { return PlayerStats::GetDistance(DistanceRun_Run) > 100; }, 20));
    ASSERT_TRUE(ComeBack());
    EXPECT_NEAR(PlayerStats::GetDistance(DistanceRun_Total) - farEnoughToLoseAStep, 100, 4);
}

TEST_F(StatisticsTest, EnemiesInOneRollPayMoreUpToTheFifth) {
    ASSERT_TRUE(Install(1, {"--set", "start-level=3"}) && PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    Play("swipe down");
    const Ref<Enemy> enemy = Scene::FindFirst<Enemy>(Include::Inactive);
    ASSERT_TRUE(enemy);
    for (const int points : {300, 600, 900, 1200, 1500, 1500}) {
        const std::int64_t before = ScoreTracker::CurrentScore();
        EventDispatch::GenerateEvent("OnEnemyKilled", *enemy, Enemy::Kill::Rolling);
        EXPECT_EQ(ScoreTracker::CurrentScore() - before, points);
    }
    EXPECT_EQ(PlayerStats::GetStat(Enemies_Run), 6);
    RunSeconds(2); // until the roll has ended
    EXPECT_EQ(PlayerStats::GetStat(EnemyStreaks_Run), 1);
}

TEST_F(StatisticsTest, ABaseMultiplierThatIsTooLargeIsReported) {
    ASSERT_TRUE(Install(1));
    const ExpectedErrors errors;
    ScoreTracker::DebugSetBaseMultiplier(3'000'000'000);
    EXPECT_EQ(ScoreTracker::BaseMultiplierInt(), INT32_MAX);
    EXPECT_THAT(errors.Texts(), testing::SizeIs(2));
    ScoreTracker::SetBaseMultiplier(3'000'000'000);
    EXPECT_EQ(ScoreTracker::BaseMultiplierInt(), 1);
}

TEST_F(StatisticsTest, WhatIsBeatenOrPassedCountsForWhatItIs) {
    using Kill = Enemy::Kill;
    ASSERT_TRUE(Install(1));
    UnlockTwoZones();
    // Temple's walls look different, but must be counted too.
    TrackDatabaseAccessor::Instance()->SetStartZone(int(TrackZone::Temple));
    EventDispatch::GenerateEvent("ResetTrackState");
    ASSERT_TRUE(RunUntilEvent("OnTrackGenerationComplete"));
    const struct {
        const char* enemy;
        Kill kill;
        std::vector<PlayerStats::StatNames> stats;
    } cases[] = {
        {"snapfin", Kill::Homing, {EnemiesAir_Total, EnemiesSnapfins_Total, SnapfinsDefeated_Run}},
        {"snapfin", Kill::Diving, {EnemiesAir_Total, EnemiesAir_Total, EnemiesSnapfins_Total, SnapfinsDefeated_Run}},
        {"kreblo", Kill::Diving, {EnemiesAir_Total, EnemiesKreblo_Total, CrabsDefeated_Run}},
        {"spikes", Kill::Rolling, {EnemiesSpikes_Total, SpikesDefeated_Run}},
    };
    const auto enemies = Scene::FindAll<Enemy>(Include::Inactive);
    for (const auto& [name, kill, stats] : cases) {
        const auto enemy = std::ranges::find_if(
            enemies, [&](const Ref<Enemy>& one) { return one->GetObject().Name().starts_with(name); });
        ASSERT_NE(enemy, enemies.end()) << name;
        std::vector<int> counts;
        for (const auto stat : stats)
            counts.push_back(PlayerStats::GetStat(stat) + int(std::ranges::count(stats, stat)));
        EventDispatch::GenerateEvent("OnEnemyKilled", **enemy, kill);
        for (std::size_t i = 0; i < stats.size(); ++i)
            EXPECT_EQ(PlayerStats::GetStat(stats[i]), counts[i]) << name << " " << NameOf(stats[i]);
    }

    const ObstacleGenerator& obstacles = *Scene::FindFirst<ObstacleGenerator>();
    RandomGenerator& chance = TrackGenerator::Instance()->Rng();
    PlayerStatsTracking::JumpOverObstacle(*obstacles.ChooseObstacle(TrackEntity::Kind::MedWall, 1, chance));
    PlayerStatsTracking::VriskThroughObstacle(*obstacles.ChooseObstacle(TrackEntity::Kind::SolidWall, 1, chance));
    EXPECT_EQ(PlayerStats::GetStat(PlantPotsJumpedOver_Total), 1);
    EXPECT_EQ(PlayerStats::GetStat(TotemsVriskedThrough_Total), 1);
}

TEST_F(StatisticsTest, AGoldenSnapfinCountsForItsAchievement) {
    ASSERT_TRUE(Install(1) && PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    PowerUpsInventory::ModifyPowerUpCount(PowerUpType::Booster_GoldenEnemy, "Zolt", 1, "None", {}, /*isBooster=*/true);
    ASSERT_NE(Boosters::TryActivateBooster(PowerUpType::Booster_GoldenEnemy), Boosters::NoSlot);
    const auto enemies = Scene::FindAll<Enemy>(Include::Inactive);
    const auto snapfin =
        std::ranges::find_if(enemies, [](auto enemy) { return enemy->GetObject().Name().starts_with("snapfin"); });
    ASSERT_NE(snapfin, enemies.end());
    for (int asked = 0; !(*snapfin)->Golden() && asked < 100; ++asked) (*snapfin)->SetGoldenState({});
    EventDispatch::GenerateEvent("OnEnemyKilled", **snapfin, Enemy::Kill::Homing);
    EXPECT_EQ(PlayerStats::GetStat(GoldenSnapfinsKilled_Total), 1);
    AppModes::RequestGameOver(/*allowRespawn=*/false);
    EXPECT_TRUE(RunUntil([] { return Achievements::PercentCompleted(Achievements::Types::GoldenCatch) > 0; }));
}

TEST_F(StatisticsTest, RingsDoubledAtTheEndOfARunAreNotInTheLifetimeCount) {
    ASSERT_TRUE(Install(1));
    PowerUpsInventory::ModifyPowerUpCount(PowerUpType::DoubleRing, "Zolt", 1, "Debug", {}, /*isBooster=*/false);
    int wallet = 0;
    const struct {
        const char* end;
        int run, session, total;
    } cases[] = {{"RunCancelled", 30, 30, 30}, {"OnGameFinished", 60, 90, 60}};
    for (const auto& [end, run, session, total] : cases) {
        EventDispatch::GenerateEvent("OnNewGameAboutToStart");
        EventDispatch::GenerateEvent("OnNewGameStarted");
        RingStorage::SetHeldRings(30);
        EventDispatch::GenerateEvent("OnRingBankRequest");
        EventDispatch::GenerateEvent(EventName(end));
        EXPECT_EQ(RingStorage::TotalBankedRings(), wallet += 60) << end;
        EXPECT_EQ(PlayerStats::GetStat(RingsBanked_Run), run) << end;
        EXPECT_EQ(PlayerStats::GetStat(RingsBanked_Session), session) << end;
        EXPECT_EQ(PlayerStats::GetStat(RingsBanked_Total), total) << end;
    }
}

TEST_F(StatisticsTest, AListenerThatIsRemovedInADeliveryHearsNoMore) {
    ASSERT_TRUE(Install(1));
    Sum first(StatType::Jump), second(StatType::Jump), last(StatType::Jump);
    last.silences = &second;
    StatListener::InvokeStat(StatType::Jump);
    EXPECT_THAT((std::array{first.total, second.total, last.total}), testing::ElementsAre(1, 0, 1));
}

TEST_F(StatisticsTest, AReportWithoutAnAmountIsRefused) {
    ASSERT_TRUE(Boot());
    using Data = StatListener::StatData;
    EXPECT_TRUE(StatListener::ValidateData(StatType::Jump, std::array{Data("high"), Data(2.5f)}));
    EXPECT_TRUE(StatListener::ValidateStatType(StatType::Jump, std::array{StatType::Roll, StatType::Jump}));

    const ExpectedErrors errors;
    EXPECT_FALSE(StatListener::ValidateData(StatType::Jump, {}));
    EXPECT_FALSE(StatListener::ValidateData(StatType::Jump, std::array{Data("high")}));
    EXPECT_FALSE(StatListener::ValidateStatType(StatType::Jump, std::array{StatType::Roll}));
    EXPECT_THAT(errors.Texts(), testing::SizeIs(3));
}

TEST_F(StatisticsTest, AScoreCountsForTheHighestMarkThatItHasPassed) {
    for (const auto& [score, mark] :
         {std::pair{10'000, ""}, {10'001, "Score_10K"}, {999'999, "Score_500K"}, {2'000'000, "Score_1m"}})
        EXPECT_EQ(PlayerStats::ScoreToTrackEvent(score), mark);
}

TEST_F(StatisticsTest, AnAchievementForOneRunDoesNotAddRunsUp) {
    const auto reached = [] { return Achievements::PercentCompleted(Achievements::Types::GoodStretch) >= 100; };
    ASSERT_TRUE(Install(1) && RunAndEnd(600) && RunAndEnd(600));
    EXPECT_FALSE(reached());
    EXPECT_EQ(Achievements::PercentCompleted(Achievements::Types::FirstSteps), 100);

    const float total = PlayerStats::GetDistance(DistanceRun_Total);
    ASSERT_TRUE(ComeBack());
    EXPECT_NEAR(PlayerStats::GetDistance(DistanceRun_Total), total, 0.1);
    EXPECT_EQ(PlayerStats::GetStat(NumberOfRuns_Session), 0);
    ASSERT_TRUE(CloseDialogs());
    EXPECT_FALSE(reached());
    ASSERT_TRUE(RunAndEnd(1100));
    EXPECT_TRUE(reached());
}

TEST_F(StatisticsTest, TheFirstSignInEarnsOneStarRing) {
    ASSERT_TRUE(Install(1));
    const int starRings = RingStorage::TotalStarRings();
    for (int signIn = 0; signIn < 2; ++signIn) {
        PlayerStats::Instance()->OnGooglePlayLogin();
        PlayerStats::Instance()->CheckPendingGooglePlayReward();
        RunSeconds(1);
        EXPECT_TRUE(CloseDialogs());
        EXPECT_EQ(RingStorage::TotalStarRings(), starRings + 1);
    }
}

TEST_F(StatisticsTest, ADamagedValueCostsThatValueAlone) {
    PropertyList properties;
    properties.Set("Enemies_Total", "12");
    properties.Set("RingsCollected_Total", "many");
    properties.Set("RingsBanked_Total", "-4");
    properties.Set("RingStreaks_Total", "99999999999999999999");
    properties.Set("DistanceRun_Total", "NaN");
    properties.Set("Highest Score", "-1");
    properties.Set("FTUE", R"({"m_completedPhase":[1]})");
    std::string text;
    SaveText::Write(properties, text);
    Files::Write(SaveFile::Path(), text).value();

    ASSERT_TRUE(Boot({"--set", "skip-tutorial=false"}));
    EXPECT_EQ(PlayerStats::GetStat(Enemies_Total), 12);
    for (const auto stat : {RingsCollected_Total, RingsBanked_Total, RingStreaks_Total})
        EXPECT_EQ(PlayerStats::GetStat(stat), 0) << NameOf(stat);
    EXPECT_EQ(PlayerStats::GetDistance(DistanceRun_Total), 0);
    EXPECT_EQ(ScoreTracker::HighScore(), 0);
    EXPECT_FALSE(FTUEManager::IsPhaseComplete(FTUEPhase::BuilderDialogShow));
}

}
