#include "common/AppModes.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/graphics/renderers/Renderer.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/sound/SoundSource.h"
#include "run/player/RunnerTest.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/powerups/monitors/MagnetMonitor.h"
#include "run/powerups/monitors/ShieldMonitor.h"

namespace {

class RunnerLooksTest : public RunnerTest {
protected:
    static Object& Root() { return *Zolt::Transform(); }
    static bool Plays(std::string_view clip) { return Zolt::MeshTransform()->Get<ClipPlayer>().IsPlaying(clip); }
    static bool Shows(std::string_view part) { return Root().FindChild(part)->Get<Renderer>().Enabled(); }
    static bool EffectPlays(std::string name) {
        return Root().FindChild("Effects/" + name)->Get<ParticleEffect>().IsPlaying();
    }
    static bool Sounds(std::string_view clip) {
        return std::ranges::any_of(Scene::FindAll<SoundSource>(), [clip](const Ref<SoundSource>& source) {
            return source->Playing() && source->Clip() && source->Clip()->Name() == clip;
        });
    }
    static bool IsBall() { return Root().Get<SphereCollider>().Enabled() && !Root().Get<CapsuleCollider>().Enabled(); }
};

TEST_F(RunnerLooksTest, NoFootstepsAreHeardOnTheWayHomeFromAPause) {
    const auto steps = [] {
        return std::ranges::any_of(std::array{"zolt_step_sand_a", "zolt_step_sand_b", "zolt_step_sand_c"}, Sounds);
    };
    GetGoing();
    ASSERT_TRUE(RunUntil(steps, 1));
    ASSERT_TRUE(RunUntil(std::not_fn(steps), 1));
    Press(KeyName::Escape);
    RunSeconds(1);
    Play("tap QuitButton");
    EXPECT_FALSE(RunUntil(steps, 4));
    EXPECT_TRUE(AppModes::InMenu());
}

TEST_F(RunnerLooksTest, EachMoveHasItsLookAndSoundAndEndsInTheRun) {
    GetGoing();
    const struct {
        KeyName key;
        const char *clip, *sound; // if `clip` is null, the runner is a ball
    } moves[] = {
        {KeyName::Left, "hopleft", "zolt_hop"},
        {KeyName::Right, "hopright", "zolt_hop"},
        {KeyName::Up, nullptr, "zolt_jump"},
        {KeyName::Down, nullptr, "zolt_roll_up"},
    };
    for (const auto& [key, clip, sound] : moves) {
        Press(key);
        RunFrames(7);
        EXPECT_TRUE(Sounds(sound)) << sound;
        EXPECT_TRUE(clip ? Plays(clip) && Shows("Body/Look") : IsBall() && Shows("Ball") && !Shows("Body/Look"))
            << sound;
        RunOutAction();
        RunSeconds(0.3);
        EXPECT_TRUE(Plays("fastrun") && Shows("Body/Look") && !Shows("Ball") && !IsBall()) << sound;
    }
}

TEST_F(RunnerLooksTest, AStumbleWhileHeCurlsUpGivesTheUprightColliderBack) {
    GetGoing();
    Root().Send("StartRollAnim");
    RunFrames(1);
    ASSERT_TRUE(IsBall() && Plays("IntoBall"));
    Root().Send("StartStumbleAnim");
    RunSeconds(0.3);
    EXPECT_FALSE(IsBall() || Plays("IntoBall") || Shows("Ball"));
}

TEST_F(RunnerLooksTest, AnAttackThatIsCalledOffLeavesHimFreeForOtherClips) {
    GetGoing();
    Root().Send("StartAttackAnim");
    ASSERT_TRUE(RunUntil([] { return Shows("Ball"); }, 0.5));
    EXPECT_TRUE(Zolt::AnimationControl()->IsBallColliderEnabled());
    Root().Send("StopAttackAnim");
    EXPECT_FALSE(Shows("Ball") || Zolt::AnimationControl()->IsBallColliderEnabled());
    Zolt::AnimationControl()->PlayAnimation("hopleft");
    Zolt::AnimationControl()->PlayAnimationQueued("hopright");
    EXPECT_TRUE(Plays("hopleft") && !Plays("hopright"));
    EXPECT_TRUE(RunUntil([] { return Plays("hopright"); }, 2));
}

TEST_F(RunnerLooksTest, TheBallFillsOutAlsoAfterOneThatWasCutShort) {
    GetGoing();
    const auto size = [] { return Root().FindChild("Ball")->LocalScale().x; };
    for (const char* attack : {"cut short", "whole"}) {
        Root().Send("StopAttackAnim");
        Root().Send("StartAttackAnim");
        ASSERT_TRUE(RunUntil([] { return Shows("Ball"); }, 0.5)) << attack;
        EXPECT_LT(size(), 0.8f) << attack;
    }
    RunFrames(3);
    EXPECT_EQ(size(), 1);
}

TEST_F(RunnerLooksTest, ACrashLeavesItsEffectBehindAndIsHeardLikeTheReviveAfterIt) {
    GetGoing();
    const Object& effect = *Root().FindChild("Effects/Splat");
    PlaceHazard(Outcome::ZoltDeath, 5);
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath", 1));
    EXPECT_TRUE(Sounds("run_over"));
    RunFrames(2);
    const Vector3 place = effect.Position();
    RunSeconds(0.3);
    EXPECT_EQ(effect.Position(), place);
    Revive();
    RunFrames(3);
    EXPECT_TRUE(Sounds("run_revived") && Sounds("boost_start") && Sounds("boost_wind"));
}

TEST_F(RunnerLooksTest, AGhostBlinksAndIsWholeAfterwards) {
    GetGoing();
    Runner().Contacts().SetGhosted();
    int unseen = 0;
    for (int frame = 0; frame < 60; ++frame, RunFrames(1)) unseen += !Shows("Body/Look");
    EXPECT_NEAR(unseen, 30, 4);
    RunFrames(5);
    EXPECT_TRUE(Shows("Body/Look"));
}

TEST_F(RunnerLooksTest, AGhostIsSeenWhileTheGameIsPaused) {
    GetGoing();
    Runner().Contacts().SetGhosted();
    ASSERT_TRUE(RunUntil([] { return !Shows("Body/Look"); }, 1));
    Press(KeyName::Escape);
    RunSeconds(0.5);
    ASSERT_EQ(AppModes::GetMode(), AppMode::PauseMenu);
    EXPECT_TRUE(Shows("Body/Look"));
}

TEST_F(RunnerLooksTest, TheNextRunBeginsWithoutTheGlowOfABoostThatWasQuit) {
    const auto glows = [] { return Root().FindChild("Body/BoostLook")->Active(); };
    GetGoing();
    EventDispatch::GenerateEvent("InstantVrisk");
    EXPECT_TRUE(RunUntil(glows, 0.1));
    StartRun();
    EXPECT_FALSE(glows());
}

TEST_F(RunnerLooksTest, HeLandsOnHisFeetEvenIfTheLaunchWasCutShort) {
    GetGoing();
    EventDispatch::GenerateEvent("OnBossAttackGestureEndSuccess");
    EventDispatch::GenerateEvent("OnSpringDescent", 1.0f);
    EXPECT_TRUE(RunUntil([] { return Plays("SpringPrepareToLand"); }, 0.8));
    EXPECT_TRUE(RunUntil([] { return Plays("Zlt_SpringLand"); }, 0.4));
}

TEST_F(RunnerLooksTest, EffectsFollowTheirEventsAndEndWithTheRun) {
    GetGoing();
    EventDispatch::GenerateEvent("OnShieldPickupActivated");
    EventDispatch::GenerateEvent("OnRingPickupActivated", 20);
    EventDispatch::GenerateEvent("EnterMotionRollState");
    EventDispatch::GenerateEvent("SpinballCharge", 2);
    RunFrames(2);
    EXPECT_TRUE(EffectPlays("Shield") && EffectPlays("Rings20") && EffectPlays("Spin2"));
    EXPECT_FALSE(EffectPlays("Rings10") || EffectPlays("Spin1"));
    StartRun();
    RunFrames(2);
    EXPECT_FALSE(EffectPlays("Shield") || EffectPlays("Spin2") || Root().FindChild("Effects/Shield/Bubble")->Active());
}

TEST_F(RunnerLooksTest, AResetDuringTheStartOfASetPieceLeavesNoLoopBehind) {
    GetGoing();
    Root().Send("OnEnterSetPiece");
    ASSERT_TRUE(Sounds("zolt_pad_start"));
    EventDispatch::GenerateEvent("ResetGameState", AppMode::Game);
    RunSeconds(3);
    EXPECT_FALSE(Sounds("zolt_pad_loop"));
}

TEST_F(RunnerLooksTest, TheLoopsThatASpringHasSilencedComeBackWithTheLanding) {
    GetGoing();
    ASSERT_TRUE(RunUntil([] { return SpringWithin(40); }, 60));
    MagnetMonitor::Instance()->Activate();
    ShieldMonitor::Instance()->Activate();
    EventDispatch::GenerateEvent("InstantVrisk");
    RiseToDance();
    ASSERT_TRUE(RunUntilEvent("OnSpringEnd"));
    RunFrames(2);
    EXPECT_TRUE(Sounds("boost_wind"));
    ASSERT_TRUE(RunUntilEvent("OnVriskFinished"));
    RunSeconds(0.5);
    EXPECT_TRUE(Sounds("magnet_hum") && Sounds("shield_shimmer"));
    MagnetMonitor::Instance()->EndMagnet();
    EXPECT_TRUE(!Sounds("magnet_hum") && Sounds("shield_shimmer"));
}

}
