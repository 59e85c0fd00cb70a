#include "app/modes/GameState.h"
#include "progress/wallets/RingStorage.h"
#include "run/enemies/Enemy.h"
#include "run/player/Respawn.h"
#include "run/player/RunnerTest.h"
#include "run/player/TargetManager.h"
#include "run/player/states/ground/MotionSprintState.h"
#include "run/powerups/monitors/ShieldMonitor.h"
#include "run/track/segments/TrackSegment.h"

namespace {

using testing::ElementsAre;

class RunnerContactsTest : public RunnerTest {
protected:
    // Places an enemy that the runner can attack. Tries again if it has spikes.
    static void PlaceTarget(float ahead) {
        for (Enemy* enemy = &PlaceEnemy(ahead); !enemy->IsAutoAttackable(); enemy = &PlaceEnemy(ahead))
            enemy->RequestDestruction();
    }
    static bool HasTarget() { return bool(TargetManager::Instance()->GetClosestAutoAttackableTarget({})); }
    // Runs from spring to spring until a track near the water has a gap, and changes to the lane of the gap.
    void SteerIntoGap() {
        GetGoing();
        for (int spring = 0; spring < 20 && !HasFailure(); ++spring) {
            RiseToDance();
            ASSERT_TRUE(RunUntilEvent("OnSpringEnd"));
            if (Runner().GetTrack()->CurrentTrackHeight() > 0) continue;
            for (const auto& [lane, key] : {std::pair(Lane::Left, KeyName::Left), {Lane::Right, KeyName::Right}})
                for (const Ref<TrackSegment>& segment : Runner().CurrentSegment()->GetTrackFromHere())
                    if (segment->IsMissingAnyLanes() && segment->IsMissingLane(lane)) return Press(key);
        }
        FAIL() << "No track has a gap";
    }
};

TEST_F(RunnerContactsTest, ATapFliesAtTheMarkedEnemyAndBouncesOffIt) {
    GetGoing();
    PlaceTarget(30);
    EXPECT_FALSE(HasTarget());
    ASSERT_TRUE(RunUntil(HasTarget, 0.5));
    Press(KeyName::Space);
    ASSERT_TRUE(RunUntilEvent("OnZoltAttack", 0.3));
    EXPECT_NEAR(PlaceAcrossTrack().y, 2, 0.35);

    EXPECT_NEAR(RunOutAction().height, 9, 0.1);
    EXPECT_THAT(m_events->Lines({"OnEnemyKilled"}), ElementsAre(testing::EndsWith("Homing")));
    EXPECT_EQ(Runner().GetLane(), Lane::Middle);
    EXPECT_EQ(m_events->Lines({"AllowSnapfinInput"}).back(), "AllowSnapfinInput false");
}

TEST_F(RunnerContactsTest, SteeringAwayFromAMarkedEnemyLeavesNoAttackBehind) {
    GetGoing();
    Runner().SetInvulnerable(true);
    PlaceTarget(25);
    ASSERT_TRUE(RunUntil(HasTarget, 0.5));
    Press(KeyName::Left);
    RunSeconds(1);
    Press(KeyName::Up);
    RunFrames(5);
    Press(KeyName::Right); // in the air, this changes the lane and is no dive
    EXPECT_NEAR(RunOutAction().height, 3, 0.1);
    EXPECT_FALSE(m_events->Has("OnZoltAttack"));
}

TEST_F(RunnerContactsTest, AnEnemyThatIsClearedAwayDuringTheAttackDiesOnce) {
    GetGoing();
    PlaceTarget(19);
    RunFrames(2);
    Press(KeyName::Space);
    ClearTrackForRespawn(Runner());
    RunOutAction();
    EXPECT_THAT(m_events->Lines({"OnEnemyKilled"}), ElementsAre(testing::EndsWith("Other")));
}

TEST_F(RunnerContactsTest, QuittingInMidAttackLeavesHimTouchable) {
    GetGoing();
    PlaceTarget(19);
    RunFrames(2);
    Press(KeyName::Space);
    ASSERT_TRUE(RunUntilEvent("OnZoltAttack", 0.5));
    GetGoing();
    PlaceHazard(Outcome::ZoltDeath, 10);
    EXPECT_TRUE(RunUntilEvent("OnZoltDeath", 1));
}

TEST_F(RunnerContactsTest, AStumbleCostsTheRingsAndLeavesHimAGhostForASecond) {
    GetGoing();
    RingStorage::SetHeldRings(12);
    PlaceHazard(Outcome::ZoltStumble, 5);
    PlaceHazard(Outcome::ZoltDeath, 30);
    PlaceHazard(Outcome::ZoltDeath, 45);
    ASSERT_TRUE(RunUntilEvent("OnZoltStumble", 1));
    EXPECT_EQ(RingStorage::HeldRings(), 0);
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::RingsDropped_Total), 12);
    const float hit = Runner().TrackPosition();
    EXPECT_NEAR(RunOutAction().seconds, 0.8, 0.03);
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath", 1));
    EXPECT_NEAR(Runner().TrackPosition() - hit, 40, 2);
    EXPECT_EQ(m_events->Count("OnRingExplosion"), 1);
}

TEST_F(RunnerContactsTest, AShieldTakesOneDeathAndClearsTheWay) {
    GetGoing();
    ShieldMonitor::Instance()->Activate();
    for (const float ahead : {5, 20, 95, 115}) PlaceHazard(Outcome::ZoltDeath, ahead);
    const float start = Runner().TrackPosition();
    ASSERT_TRUE(RunUntilEvent("OnZoltRespawn", 1));
    EXPECT_FALSE(ShieldMonitor::IsShielded());
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath", 5));
    EXPECT_NEAR(Runner().TrackPosition() - start, 115, 2);
}

TEST_F(RunnerContactsTest, AnEnemyThatTheShieldHasJustClearedAwayIsHarmless) {
    GetGoing();
    ShieldMonitor::Instance()->Activate();
    PlaceEnemy(10);
    PlaceEnemy(10);
    ASSERT_TRUE(RunUntilEvent("OnZoltRespawn", 1));
    RunSeconds(0.5);
    EXPECT_FALSE(Runner().IsDead());
}

TEST_F(RunnerContactsTest, TheDeadCannotSpendTheirBoost) {
    GetGoing();
    PlaceHazard(Outcome::ZoltDeath, 10);
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath", 1));
    EventDispatch::GenerateEvent("InstantVrisk");
    RunFrames(2);
    EXPECT_FALSE(m_events->Has("OnVriskStarted"));
}

TEST_F(RunnerContactsTest, TheSideOfAWallThrowsHimBack) {
    GetGoing();
    Runner().Strafe(SideDirection::Left);
    PlaceHazard(Outcome::ZoltKnockedRight, 2.5f);
    ASSERT_TRUE(RunUntilEvent("OnZoltStumble", 0.3));
    RunOutAction();
    EXPECT_EQ(Runner().GetLane(), Lane::Middle);
}

TEST_F(RunnerContactsTest, AfterACrashAndAReviveEnemiesCanBeAttackedAgain) {
    GetGoing();
    PlaceHazard(Outcome::ZoltDeath, 10);
    PlaceEnemy(22);
    PlaceEnemy(260);
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath", 1));
    const float crash = Runner().TrackPosition();
    RunSeconds(0.5);
    EXPECT_FALSE(HasTarget());
    EXPECT_LE(Runner().TrackPosition(), crash);

    Revive();
    EXPECT_FALSE(Runner().IsDead());
    EXPECT_TRUE(RunUntil(Zolt::IsBoosting, 0.1));
    EXPECT_TRUE(RunUntil(HasTarget, 10));
    EXPECT_EQ(m_events->Count("OnZoltDeath"), 1);
}

TEST_F(RunnerContactsTest, AFallEndsWithASplashOnTheWaterAndAReviveOnTheMiddleLane) {
    SteerIntoGap();
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath", 60));
    EXPECT_THAT(m_events->Lines({"OnZoltDeath"}), ElementsAre("OnZoltDeath Fall"));
    const double edge = Clock::Time();
    const float height = Runner().GetObject().Position().y;
    ASSERT_TRUE(RunUntilEvent("OnSplosh", 2));
    EXPECT_NEAR(Clock::Time() - edge, std::sqrt(2 * (height + 9) / 9.81f), 0.1);
    ASSERT_TRUE(RunUntilEvent("OnGamePause", 1.1));

    Revive();
    RunSeconds(0.5);
    EXPECT_EQ(Runner().GetLane(), Lane::Middle);
    EXPECT_NEAR(Length(PlaceAcrossTrack()), 0, 0.2);
}

TEST_F(RunnerContactsTest, ABlowAboveAGapThatHeSurvivesPutsHimOnTheGroundBeyond) {
    SteerIntoGap();
    ASSERT_TRUE(RunUntil([] { return Runner().GetDistanceToNextGap() < 2; }, 60));
    const Lane lane = Runner().GetLane();
    Press(KeyName::Up);
    ASSERT_TRUE(RunUntil([] { return Runner().IsCurrentLaneAGap(); }, 0.5));
    RespawnInPlace(Runner(), /*usedPowerUp=*/false, /*clearTrack=*/true);
    EXPECT_FALSE(Runner().IsCurrentLaneAGap());
    ASSERT_TRUE(RunUntil(IsIn<MotionSprintState>, 2));
    EXPECT_EQ(Runner().GetLane(), lane);
    EXPECT_FALSE(m_events->Has("OnZoltDeath"));
}

TEST_F(RunnerContactsTest, AtFifteenFramesASecondTimeKeepsUpAndABoostEndsUnharmed) {
    ASSERT_TRUE(Boot({"--frame-time", "0.0666"}));
    GetGoing();
    EventDispatch::GenerateEvent("InstantVrisk");
    ASSERT_TRUE(RunUntilEvent("OnVriskStarted"));
    RunSeconds(1);
    EXPECT_EQ(Clock::FrameTime(), Clock::UnscaledFrameTime());

    for (const float ahead : {1, 2, 3, 4, 5, 6, 7}) PlaceHazard(Outcome::ZoltDeath, ahead);
    EventDispatch::GenerateEvent("OnVriskFinished");
    RunFrames(3);
    EXPECT_FALSE(Zolt::IsBoosting());
    EXPECT_FALSE(Runner().IsDead());
}

TEST_F(RunnerContactsTest, AHeadStartTriplesHisSpeedAndCarriesHimOverGaps) {
    SteerIntoGap();
    const auto isNear = [] { return Runner().GetDistanceToNextGap() < 4 * Runner().GetPhysics().IdealSpeed(); };
    ASSERT_TRUE(RunUntil(isNear, 60));
    EventDispatch::GenerateEvent("HeadStartActivated", true);
    ASSERT_TRUE(RunUntil([] { return Runner().TrackerOverGap(); }, 3));
    ASSERT_TRUE(RunUntil([] { return !Runner().TrackerOverGap(); }, 5));
    EXPECT_TRUE(Runner().IsJumping());
    EXPECT_TRUE(RunUntil([] { return Runner().Speed() > 3 * Runner().GetPhysics().IdealSpeed() - 1; }, 1));
    EXPECT_FALSE(m_events->Has("OnZoltDeath"));
}

}
