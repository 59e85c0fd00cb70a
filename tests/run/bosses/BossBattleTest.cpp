#include "app/modes/GameState.h"
#include "common/AppModes.h"
#include "common/audio/Audio.h"
#include "menus/triggers/MenuTriggers.h"
#include "play/RandomPlayer.h"
#include "progress/stats/PlayerStats.h"
#include "progress/wallets/RingStorage.h"
#include "run/bosses/BossFixture.h"
#include "run/bosses/hud/BossTargetReticule.h"
#include "run/bosses/weapons/BossMine.h"
#include "run/bosses/weapons/BossMissile.h"
#include "run/cameras/BehindCamera.h"
#include "run/hud/gestures/HUDGestureController.h"
#include "run/player/Respawn.h"
#include "run/rings/RingPickupMonitor.h"
#include "run/score/ScoreTracker.h"
#include "support/AllocationCounter.h"

using testing::ElementsAre;
using Stat = PlayerStats::StatNames;

namespace {

class BossBattleTest : public BossFixture {
protected:
    std::vector<int> PhasesStarted() const {
        std::vector<int> phases;
        for (const EventLog::Entry& entry : m_events->Entries())
            if (entry.name == "OnBossBattlePhaseStart") phases.push_back(std::stoi(entry.arguments[0]));
        return phases;
    }
    // Plays up to this minute of the run, and on until the runner runs normally. He can't die meanwhile.
    [[nodiscard]] bool FlyToMinute(double minute) {
        Zolt::Tracker()->SetInvulnerable(true);
        return FlyUntil(
            [minute] {
                return AppModes::TimeInGame() > minute * 60 && !Zolt::Tracker()->IsSpringJumping() &&
                       !BossBattleSystem::Instance() && !Zolt::IsBoosting();
            },
            minute * 60 + 300);
    }
    void ExpectNoTraceOfABoss() const {
        EXPECT_FALSE(BossBattleSystem::Instance());
        EXPECT_FALSE(Scene::FindFirst<Boss>(Include::Inactive));
        EXPECT_EQ(Clock::Scale(), 1);
        const Vector3 camera = Zolt::Transform()->ToLocal(BehindCamera::GetMainCamera()->GetObject().Position());
        EXPECT_TRUE(camera.z < 0 && Length(camera) < 12) << camera.x << " " << camera.y << " " << camera.z;
    }
    static bool IsArmedMine(Ref<Object> thrown) {
        const Ref<BossMine> mine = thrown->Find<BossMine>();
        return mine && mine->IsArmed();
    }
    static Ref<BossTargetReticule> Reticule() { return Scene::FindFirst<BossTargetReticule>(); }
};

}

TEST_F(BossBattleTest, ABattleIsToldInOrderAndPaysForThreeHits) {
    ASSERT_TRUE(StartRun() && MeetBoss());
    ASSERT_TRUE(CoastToWindow());
    RunSeconds(3);
    const Ref<HUDGestureController> prompt = Scene::FindFirst<HUDGestureController>();
    EXPECT_TRUE(prompt && prompt->IsPlaying()) << "nothing shows which swipe is asked for";
    const int multiplier = ScoreTracker::CurrentMultiplier();
    const std::int64_t score = ScoreTracker::CurrentScore();
    ASSERT_TRUE(Fight());

    EXPECT_THAT(PhasesStarted(), ElementsAre(0, 1, 2, 3, 4, 6, 7, 9, 10, 11, 12));
    EXPECT_THAT(m_events->Lines({"OnBossHit", "OnBossDefeated", "BossSpringGestureSuccess", "OnBossBattleEnd"}),
                ElementsAre("OnBossHit 500 2", "OnBossHit 500 2", "OnBossHit 500 2", "OnBossDefeated",
                            "BossSpringGestureSuccess", "OnBossBattleEnd"));
    EXPECT_NEAR(ScoreTracker::CurrentScore() - score, 7000 * multiplier, 400) << "and some for the time in the air";
    EXPECT_EQ(PlayerStats::GetStat(Stat::DefeatBoss_Run), 1);
    EXPECT_EQ(PlayerStats::GetStat(Stat::BossBattlesEasy_Total), 1);
    RunSeconds(1);
    ExpectNoTraceOfABoss();
}

TEST_F(BossBattleTest, TheBossesTakeTurnsAndAreHardFromTheTenthSpring) {
    ASSERT_TRUE(StartRun());
    std::vector<std::string> met;
    for (int battle = 0; battle < 4; ++battle) {
        if (battle == 3) PlayerStats::SetStat(Stat::SpringsPassed_Run, 9);
        m_events->Clear();
        ASSERT_TRUE(MeetBoss());
        met.push_back(Boss::GetInstance()->ReferenceName());
        Zolt::Tracker()->SetInvulnerable(true);
        ASSERT_TRUE(Fight());
        EXPECT_TRUE(m_events->Has("OnBossDefeated")) << met.back();
    }
    EXPECT_THAT(met, ElementsAre("Thrudd", "Hexmor", "Vorzo", "Thrudd"));
    EXPECT_THAT(PhasesStarted(), ElementsAre(0, 1, 2, 3, 5, 6, 8, 9, 10, 11, 12));
}

TEST_F(BossBattleTest, VariantsOfOneDifficultyTakeTurnsAndDisabledPhasesAreSkipped) {
    ASSERT_TRUE(StartRun() && MeetBoss());
    const BossBattleSystem& battle = *BossBattleSystem::Instance();
    BossBattleSystem::GetPhase(5)->difficulty = BossBattleSystem::DifficultySetting::Easy;
    for (const auto [played, variant] : {std::pair{0, 4}, {1, 5}, {6, 4}}) {
        PlayerStats::SetStat(Stat::BossBattlesEasy_Total, played);
        EXPECT_EQ(battle.GetNextPhaseIndex(3), variant);
        EXPECT_EQ(battle.GetNextPhaseIndex(variant), 6);
    }
    BossBattleSystem::GetPhase(7)->enabled = false;
    EXPECT_EQ(battle.GetNextPhaseIndex(6), 8) << "without a variant of its own, any will do";
}

TEST_F(BossBattleTest, TheAutopilotWinsMostEasyBattlesAndNobodyWinsWithoutATouch) {
    int won = 0, fought = 0;
    for (int seed = 1; seed <= 4; ++seed) {
        ASSERT_TRUE(StartRun(seed));
        for (int battle = 0; battle < 3 && !Zolt::Tracker()->IsDead(); ++battle) ASSERT_TRUE(MeetBoss() && Fight());
        won += m_events->Count("OnBossDefeated");
        fought += 3;
    }
    EXPECT_GE(won, fought * 3 / 4);

    ASSERT_TRUE(StartRun() && MeetBoss());
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath", 60));
    EXPECT_TRUE(BossBattleSystem::BattleInProgress());
}

// After ten minutes, the runner needs at most half the time for each phase. After twenty, he is faster than the
// missiles of early battles.
TEST_F(BossBattleTest, LateInARunEachBossStillStrikesAndCanBeBeatenWithoutAScratch) {
    ASSERT_TRUE(StartRun());
    int unscathed = 0;
    for (const int minute : {10, 15}) {
        ASSERT_TRUE(FlyToMinute(minute));
        for (int battle = 0; battle < 3; ++battle) {
            ASSERT_TRUE(MeetBoss());
            m_events->Clear();
            Zolt::Tracker()->SetInvulnerable(false);
            ASSERT_TRUE(Fight());
            ASSERT_TRUE(m_events->Has("OnBossDefeated")) << "in minute " << minute;
            unscathed += !m_events->Has("OnRingExplosion");
        }
    }
    EXPECT_GE(unscathed, 3) << "of six";

    ASSERT_TRUE(FlyToMinute(20) && MeetBoss() && CoastTo(Phase::Attack1));
    RunSeconds(0.5);
    m_events->Clear();
    EXPECT_TRUE(RunUntil([&] { return m_events->Has("OnRingExplosion") || m_events->Has("OnZoltDeath"); }));
    EXPECT_TRUE(IsIn(Phase::Attack1)) << "no missile has caught up with him";
}

TEST_F(BossBattleTest, ALostAttackGivesOneVerdictAndALandingWithOrWithoutItsClips) {
    for (const auto [swipes, hasClips] : {std::pair{true, true}, {false, true}, {true, false}}) {
        ASSERT_TRUE(StartRun() && MeetBoss() && CoastToWindow());
        if (!hasClips) Boss::GetInstance()->GetObject().FindChild("AttackCamera")->DestroyNow();
        if (swipes)
            Play(BossAttack::Current()->CurrentWindowGesture() == BossAttack::Gesture::Up ? "swipe down" : "swipe up");
        ASSERT_TRUE(RunUntilEvent("OnSpringEnd", 25));

        EXPECT_EQ(m_events->Count("BossSpringGestureFailure"), 1);
        EXPECT_EQ(m_events->Has("OnGestureWindowTimeOut"), !swipes);
        EXPECT_FALSE(m_events->Has("OnBossHit"));
        RunSeconds(1);
        ExpectNoTraceOfABoss();
    }
}

TEST_F(BossBattleTest, ATapIsWorthItsTimingAndNothingBeforeItsWindow) {
    const struct {
        float timing;
        std::optional<std::string> hit;
    } cases[] = {{0.5, "OnBossHit 500 2"}, {0.375, "OnBossHit 500 1"}, {0.625, "OnBossHit 500 1"}, {0.63, {}}};
    for (const auto& [timing, hit] : cases) {
        ASSERT_TRUE(StartRun() && MeetBoss() && CoastTo(Phase::Vulnerable));
        BossBattleSystem::CurrentPhase()->gestureSettings[0] = {.type = BossAttack::Gesture::TapOnScreen};
        ASSERT_TRUE(RunUntilEvent("OnBossReticuleShow"));
        Play("tap 0.5 0.5");
        ASSERT_TRUE(CoastToWindow());
        EXPECT_TRUE(Reticule()->IsAcceptingTouch());

        EventDispatch::GenerateEvent("OnBossGestureInput", timing, BossAttack::Gesture::TapOnScreen);
        RunSeconds(1);
        EXPECT_EQ(m_events->Lines({"OnBossHit"}), hit ? std::vector{*hit} : std::vector<std::string>());
        EXPECT_EQ(m_events->Has("OnAttackTheBossFailPrompt"), !hit);
    }
}

TEST_F(BossBattleTest, LateInARunEveryMissileIsAimedAndLeavesWithItsFlash) {
    ASSERT_TRUE(StartRun());
    ASSERT_TRUE(FlyToMinute(5.5));
    PlayerStats::SetStat(Stat::SpringsPassed_Run, 50);
    ASSERT_TRUE(MeetBoss() && CoastTo(Phase::Attack1));

    double flashedAt = 0;
    int missiles = 0;
    Ref<Object> latest = Thrown().empty() ? nullptr : Thrown().back();
    Audio::OnPlayed().Add(*BossBattleSystem::Instance(), [&](std::string_view clip, float) {
        if (clip == "boss_missile_launch") flashedAt = Clock::Time();
    });
    std::vector<double> launches, flashes;
    ASSERT_TRUE(CoastUntil([&] {
        if (flashedAt > 0) flashes.push_back(std::exchange(flashedAt, 0));
        if (!Thrown().empty() && std::exchange(latest, Thrown().back()) != Thrown().back()) {
            ++missiles;
            launches.push_back(Clock::Time());
            EXPECT_EQ(TrackGenerator::Instance()->GetLaneOfSpline(latest->Get<BossMissile>().GetSpline()),
                      Zolt::Tracker()->GetLane());
        }
        return !IsIn(Phase::Attack1);
    }));
    EXPECT_GE(missiles, 7);
    EXPECT_THAT(flashes, testing::Pointwise(testing::DoubleNear(0.07), launches));
}

TEST_F(BossBattleTest, AMineCostsRingsOrTheLifeAndAReviveClearsTheWay) {
    ASSERT_TRUE(StartRun() && MeetBoss() && CoastTo(Phase::TransitionToAttack2));
    BossBattleSystem::GetPhase(7)->attackSettings.assign(5, {.delay = 2, .minesNumber = 3});
    ASSERT_TRUE(CoastTo(Phase::Attack2));
    RingPickupMonitor::Instance()->PickupRings(10, true);

    ASSERT_TRUE(RunUntil([] { return std::ranges::any_of(Thrown(), IsArmedMine); }));
    EXPECT_EQ(std::ranges::count_if(Thrown(), IsArmedMine), 3);
    EXPECT_NEAR(Ahead(*Thrown().front()), 24, 2);
    ASSERT_TRUE(RunUntilEvent("OnRingExplosion"));
    RunSeconds(1.2);
    EXPECT_FALSE(m_events->Has("OnZoltDeath")) << "the same mine has hit twice";
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath"));
    EXPECT_EQ(m_events->Count("OnRingExplosion"), 1);

    RunSeconds(0.3);
    Resurrect(*Zolt::Tracker(), /*freeRevive=*/true);
    EXPECT_TRUE(Thrown().empty());
    EXPECT_FALSE(m_events->Has("ReviveHeadStartActivated"));
    EXPECT_TRUE(IsIn(Phase::Attack2));
}

TEST_F(BossBattleTest, QuittingAtAnyMomentLeavesNothingBehind) {
    ASSERT_TRUE(StartRun() && MeetBoss());
    const auto quitAndPlayAgain = [&] {
        GameState::Pause();
        RunFrames(2);
        MenuTriggers::Instance()->Trigger_QuitMidGame();
        ASSERT_TRUE(ReachMenu());
        for (RunSeconds(2); m_hand.Tap("Close");) RunSeconds(2); // closes the dialogs of the menu
        ASSERT_TRUE(PressPlay() && CrossStartLine());
        ExpectNoTraceOfABoss();
    };
    quitAndPlayAgain();

    const std::pair<std::string_view, int> moments[] = {
        {"RequestNewTrackMidGame", 1},
        {"RequestNewTrackMidGame", 3},
        {"RequestNewTrackMidGame", 4},
        {"RequestNewTrackMidGame", 6},
        {"OnBossBattleStart", 0},
        {"OnBossBattleIntroStart", 10},
        {"OnBossBattleIntroEnd", 500},
        {"OnBossBattleIntroEnd", 1400},
        {"OnBossReticuleShow", 5},
        {"OnBossGestureInput", 10},
        {"OnBossHit", 1},
        {"OnBossBattleOutroStart", 10},
        {"BossSpringGestureSuccess", 5},
        {"OnBossBattleEnd", 0},
        {"OnBossBattleEnd", 10},
    };
    for (const auto& [event, frames] : moments) {
        SCOPED_TRACE(fmt::format("{} frames after {}", frames, event));
        m_events->Clear();
        SpringToBoss();
        Zolt::Tracker()->SetInvulnerable(true);
        ASSERT_TRUE(FlyUntil([&] { return m_events->Has(event); }, 90));
        RunFrames(frames);
        ASSERT_NO_FATAL_FAILURE(quitAndPlayAgain());
    }
}

// Plays one boss battle after another with random touches, which also pause, revive and quit.
TEST_F(BossBattleTest, RandomTouchesLeaveNothingBehind) {
    for (int seed = 1; seed <= NumberFromEnvironment("ZOLT_RUNS", 100) / 30; ++seed) {
        SCOPED_TRACE(seed);
        ASSERT_TRUE(Install(seed));
        RandomPlayer player(m_hand, seed);
        double airborneSince = 0;
        for (int runs = 0; runs < 5; RunFrames(1)) {
            player.Play();
            ASSERT_LT(Clock::UnscaledTime(), 3600) << "the runs do not end";
            const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
            const bool isRunning = AppModes::InGame() && runner->PastStartLine() && !runner->IsDead();
            if (!AppModes::InGame() || !runner->IsSpringJumping()) airborneSince = Clock::UnscaledTime();
            ASSERT_LT(Clock::UnscaledTime() - airborneSince, 45) << "he does not come down";
            if (!isRunning || runner->IsSpringJumping()) continue;

            if (m_events->Has("OnNewGameStarted")) {
                ++runs;
                m_events->Clear();
                ASSERT_NO_FATAL_FAILURE(ExpectNoTraceOfABoss());
            }
            runner->SetInvulnerable(runs % 2 == 0 && runner->DistanceTravelled() < 3000);
            if (!BossBattleSystem::Instance()) SpringToBoss();
        }
    }
}

TEST_F(BossBattleTest, AFrameOfMissilesOrMinesAllocatesNothing) {
    ASSERT_TRUE(StartRun() && MeetBoss());
    Zolt::Tracker()->SetInvulnerable(true);
    ASSERT_TRUE(Fight() && MeetBoss() && CoastTo(Phase::Attack1));
    Zolt::Tracker()->SetInvulnerable(true);
    Play("swipe left"); // away from the rings, which could complete a mission
    m_events.reset();
    int allocating = 0, frames = 0;
    for (; !IsIn(Phase::Vulnerable); ++frames) {
        const AllocationCounter counter;
        RunFrames(1);
        allocating += counter.Count() > 0;
    }
    EXPECT_LE(allocating, 1) << "of " << frames << "; only sending analytics events may allocate memory";
}
