/*
 * Checks how many points kills, ring streaks and a booster bring. The tests raise the events
 * themselves and compare the score before and after. No frame runs in between, so running adds
 * nothing to the difference. Boosters must be given before they can be activated, and this must
 * happen during the run.
 */
#include "progress/powerups/PowerUpsInventory.h"
#include "run/enemies/Enemy.h"
#include "run/player/RunnerTest.h"
#include "run/powerups/Boosters.h"
#include "run/powerups/monitors/X2PickupMonitor.h"
#include "run/score/ScoreTracker.h"

using RunnerScoreTest = RunnerTest;

TEST_F(RunnerScoreTest, KillsPayByTheirComboAndTheDoubleScore) {
    GetGoing();
    // Only serves as the argument of the events. He never reaches it, as no frame runs after this.
    Enemy& enemy = PlaceEnemy(25);
    const auto pointsFor = [&](Enemy::Kill kill) {
        const std::int64_t before = ScoreTracker::CurrentScore();
        EventDispatch::GenerateEvent("OnEnemyKilled", enemy, kill);
        return ScoreTracker::CurrentScore() - before;
    };
    // Each kill in a row pays 100 more, up to 500. The sixth shows that it stays there.
    for (const int points : {100, 200, 300, 400, 500, 500}) EXPECT_EQ(pointsFor(Enemy::Kill::Rolling), points);
    EXPECT_EQ(pointsFor(Enemy::Kill::Diving), 250);
    EXPECT_EQ(pointsFor(Enemy::Kill::Other), 0);

    // Ends the combo, so the next kill starts low again: twice the 100 of a first kill makes 200.
    EventDispatch::GenerateEvent("ExitMotionRollState");
    X2PickupMonitor::Instance()->Activate();
    EXPECT_EQ(pointsFor(Enemy::Kill::Homing), 200);
}

TEST_F(RunnerScoreTest, ARingStreakPaysOnlyWithItsBooster) {
    constexpr auto booster = PowerUpType::Booster_RingStreakBonus;
    GetGoing();
    const auto pointsForStreak = [] {
        const std::int64_t before = ScoreTracker::CurrentScore();
        EventDispatch::GenerateEvent("OnRingStreakCompleted", 10, 0.0f, 1.0f);
        return ScoreTracker::CurrentScore() - before;
    };
    EXPECT_EQ(pointsForStreak(), 0);
    PowerUpsInventory::ModifyPowerUpCount(booster, "Zolt", 1, "Test", {}, false);
    ASSERT_EQ(Boosters::TryActivateBooster(booster), 0);
    EXPECT_EQ(pointsForStreak(), 500);
}

TEST_F(RunnerScoreTest, TheBonusOfTheScoreBoosterCanBringANewBestScore) {
    constexpr auto booster = PowerUpType::Booster_ScoreMultiplier;
    const auto scoreUpTo = [](std::int64_t score) {
        // Adds only what is missing, because running has already brought some points. From 120 to
        // 9000, it adds 8880.
        ScoreTracker::Instance()->AddToScore(int(score - ScoreTracker::CurrentScore()),
                                             ScoreTracker::ScoreNotify::None);
    };
    GetGoing();
    scoreUpTo(10'000);
    // Ends the first run, which leaves 10,000 as the score to beat.
    EventDispatch::GenerateEvent("OnGameFinished");

    GetGoing();
    scoreUpTo(9000);
    PowerUpsInventory::ModifyPowerUpCount(booster, "Zolt", 1, "Test", {}, false);
    ASSERT_EQ(Boosters::TryActivateBooster(booster), 0);
    // 9000 is not enough by itself. The bonus is added only when the run ends, and must bring more
    // than 1000.
    EXPECT_FALSE(ScoreTracker::HighScoreAchieved());
    EventDispatch::GenerateEvent("OnGameFinished");
    EXPECT_TRUE(ScoreTracker::HighScoreAchieved());
}
