/*
 * Checks animations, freezes, timers and fades that must keep to real time while game time is
 * slowed or stopped. The components under test sit on m_object, and the functions that their clips
 * and timers call by name belong to the AnimationFunctions beside them. Events raised on the way
 * are gathered in m_events, whose exact order the tests compare. The fixture makes the two time
 * components first.
 */
#include "common/time/IndependantTimeDelta.h"
#include "common/ui/timing/CanvasGroupFader.h"
#include "common/ui/timing/UnscaledTimeAnimation.h"
#include "common/ui/timing/VessaEventTimer.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/NamedMember.h"
#include "engine/ui/CanvasGroup.h"
#include "run/effects/AnimationFunctions.h"
#include "run/track/pacing/TimeScaler.h"
#include "support/CoreTest.h"
#include "support/EventLog.h"
#include "support/ExpectedErrors.h"
#include "support/FlowText.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class TimingTest : public CoreTest {
    // Switches off the check of event names, because the test's clips raise events that the game doesn't have.
    const decltype(EventDispatch::s_inspector) m_inspector = std::exchange(EventDispatch::s_inspector, nullptr);

protected:
    // The inspector is static and outlives the test, so it has to be put back for the tests that
    // follow.
    ~TimingTest() override { EventDispatch::s_inspector = m_inspector; }
    TimingTest() {
        Make<IndependantTimeDelta>();
        Make<TimeScaler>();
    }

    // Makes an animation whose clips can raise named events.
    UnscaledTimeAnimation& MakeAnimation(std::string_view clips) {
        m_object.Add<AnimationFunctions>();
        AddAuthored<ClipPlayer>(m_object, fmt::format("{{ clips: {} }}", clips));
        auto& animation = m_object.Add<UnscaledTimeAnimation>();
        RunFrames(1);
        return animation;
    }

    Object& m_object = Object::Make("Subject");
    EventLog m_events;
};

TEST_F(TimingTest, AClipPlaysWhileGameTimeStandsStill) {
    auto& animation = MakeAnimation("{ rise: { ease: Linear, tracks: { .: { position.y: { 0: 0, 1: 8 } } }, "
                                    "events: { 0: { GenerateEvent: First }, 1: { GenerateEvent: Last } } } }");
    TimeScaler::SetScale(0);
    int completed = 0;
    animation.Play("rise", [&] { ++completed; });

    // Three frames of 0.25 s are three quarters of the clip, hence 6 of 8. The next three run past
    // its end at 1 s, where the position must stay at 8 and both the callback and the last event
    // must come just once.
    RunFrames(3, 0.25f);
    EXPECT_FLOAT_EQ(m_object.LocalPosition().y, 6);
    EXPECT_EQ(completed, 0);
    RunFrames(3, 0.25f);
    EXPECT_FLOAT_EQ(m_object.LocalPosition().y, 8);
    EXPECT_EQ(completed, 1);
    EXPECT_THAT(m_events.Lines(), ElementsAre("First", "Last"));
}

TEST_F(TimingTest, AClipThatAnEventStartsBeginsAtItsBeginning) {
    auto& animation =
        MakeAnimation("{ a: { length: 1, events: { 0.5: { Action_Play: b }, 0.6: { GenerateEvent: Old } } },"
                      "  b: { length: 1, wrap: Loop, events: { 0: { GenerateEvent: New } } } }");
    animation.Play("a", [] { ADD_FAILURE() << "it was stopped"; });
    // This single frame passes both events of a. The one at 0.5 starts b, so Old at 0.6 must no
    // longer be raised. The five frames after it take b to 1.25 s, which gives New at its start
    // and again when it loops.
    RunFrames(1, 1);
    RunFrames(5, 0.25f);
    EXPECT_THAT(m_events.Lines(), ElementsAre("New", "New"));

    const ExpectedErrors errors;
    // The looping b is still playing here, so a missing name must also stop what runs, and report
    // exactly one error.
    animation.Play("missing");
    EXPECT_FALSE(animation.IsPlaying());
    EXPECT_EQ(errors.Texts().size(), 1u);
}

TEST_F(TimingTest, ABossIntroFreezesGameTimeForItsLength) {
    m_object.Add<AnimationFunctions>().FreezeGameIntro(2);
    RunSeconds(1.9);
    EXPECT_EQ(Clock::Scale(), 0);
    EXPECT_THAT(m_events.Lines(), ElementsAre("OnBossBattleIntroStart", "BossMusicStart"));
    RunSeconds(0.25);
    EXPECT_EQ(Clock::Scale(), 1);
    EXPECT_TRUE(m_events.Has("OnBossBattleIntroEnd"));
}

TEST_F(TimingTest, SlowMotionEndsInRealTime) {
    m_object.Add<AnimationFunctions>().AlterTimeScale(0.5f, 1);
    RunSeconds(0.9);
    EXPECT_EQ(Clock::Scale(), 0.5f);
    // 1.1 s of real time are only 0.55 s of game time at this scale, so a length measured in game
    // time wouldn't be over yet.
    RunSeconds(0.2);
    EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(TimingTest, AFreezeThatIsCutShortLetsTimeGoOn) {
    m_object.Add<AnimationFunctions>().FreezeGameOutro(2);
    RunSeconds(1);
    // The object that would end the freeze goes away after half of it. Time must still go on, and
    // no event for the end of the outro is raised.
    m_object.Destroy();
    RunFrames(2);
    EXPECT_EQ(Clock::Scale(), 1);
    EXPECT_THAT(m_events.Lines(), ElementsAre("OnBossBattleOutroStart", "GameMusicStart 0.5"));
}

TEST_F(TimingTest, ATimerIsWoundUpAgainWhileItRunsAndFromItsOwnEnd) {
    m_object.Add<AnimationFunctions>();
    auto& timer = AddAuthored<VessaEventTimer>(
        m_object, "{ timerRun: { call: GenerateEvent, with: Run }, timerReset: { call: GenerateEvent, with: Reset }, "
                  "timerFinished: [{ call: GenerateEvent, with: End }, { call: Action_Run, with: 9 }] }");
    timer.Run(5);
    RunSeconds(1);
    // Winding up a running timer raises Reset instead of Run and replaces the old end: the timer
    // is now due 4 s after the start, no longer 5.
    timer.Run(3);
    RunSeconds(2.9);
    EXPECT_THAT(m_events.Lines(), ElementsAre("Run", "Reset"));
    RunSeconds(0.2);
    // The timer's own end has called Action_Run with 9, and that counts as a fresh Run. After
    // Abort, 10 s are enough to show that no second End comes.
    timer.Abort();
    RunSeconds(10);
    EXPECT_THAT(m_events.Lines(), ElementsAre("Run", "Reset", "End", "Run"));
}

TEST_F(TimingTest, OnlyFadingInIsDelayed) {
    auto& group = m_object.Add<CanvasGroup>();
    group.SetAlpha(0);
    auto& fader = AddAuthored<CanvasGroupFader>(m_object, "{ triggerOnEnable: false, delay: 1, fadeLength: 1 }");
    // The target is a reference to another component, so it is written into the named field after
    // the authored text has been read.
    NamedMember(fader, "target").Write(group);
    fader.Fade();
    // 1 s of delay and half of the fade's length, hence an alpha of 0.5. The later FadeOut has no
    // delay, so 0.75 s leave 0.25.
    RunSeconds(1.5);
    fader.FadeOut(); // ignored, because another fade is still running
    EXPECT_NEAR(group.Alpha(), 0.5, 0.05);
    RunSeconds(0.6);
    EXPECT_EQ(group.Alpha(), 1);
    fader.FadeOut();
    RunSeconds(0.75);
    EXPECT_NEAR(group.Alpha(), 0.25, 0.05);
}

}
