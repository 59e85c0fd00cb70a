/*
 * Tests a state machine that plays clips: how triggers and clip ends change its state, what a
 * restart forgets, and which clock it follows. One set of states serves nearly all tests. Idle
 * holds x at 0 and Run holds it at 8, so the figure's position shows how far a blend has got.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/ClipFixture.h"

using namespace engine;

namespace {

class AnimatorTest : public ClipFixture {
protected:
    // The extra text goes in front of the states, so it has to end with a comma.
    Animator& MakeAnimator(std::string_view more = "") {
        return AddAuthored<Animator>(m_figure, "{" + std::string(more) + R"( states: {
            Intro: { clip: { length: 1, events: { 1: { Note: in } } }, then: Idle },
            Idle: { clip: { length: 1, tracks: { .: { position.x: 0 } } }, on: { go: { to: Run, blend: 1 } } },
            Run: { clip: { length: 4, wrap: Loop, tracks: { .: { position.x: 8 } } }, speed: 2 },
            Off: {} }, any: { stop: Off } })");
    }
};

TEST_F(AnimatorTest, FollowsTriggersAndTheEndsOfClips) {
    // The state changes at the start of a frame, so Intro is still current at 1.5 and Idle then
    // begins with its own 0.25. The waiting "go" leads on to Run, where 0.5 seconds at speed 2 in
    // a clip of length 4 give 0.25, and half of the one-second blend gives x = 4. Off has no clip
    // and counts plain seconds.
    const struct {
        const char* trigger;
        float seconds;
        const char* state;
        float share, x;
    } steps[] = {
        {"go", 0.5f, "Intro", 0.5f, 0}, // the trigger waits for the end of Intro
        {"unknown", 1, "Intro", 1.5f, 0}, {"", 0.25f, "Idle", 0.25f, 0}, {"", 0.5f, "Run", 0.25f, 4},
        {"", 4, "Run", 2.25f, 8},         {"stop", 1, "Off", 1, 8},
    };
    Animator& animator = MakeAnimator();
    for (const auto& [trigger, seconds, state, share, x] : steps) {
        animator.SetTrigger(trigger);
        Step(seconds);
        EXPECT_EQ(animator.StateName(), state);
        EXPECT_EQ(animator.NormalisedTime(), share) << state;
        EXPECT_EQ(X(), x) << state;
    }
    EXPECT_EQ(m_puppet.notes, "in");
    // Only the triggers that the data mentions are listed; setting "unknown" hasn't added one.
    EXPECT_THAT(animator.Triggers(), testing::UnorderedElementsAre(TriggerNamed("go"), TriggerNamed("stop")));
}

TEST_F(AnimatorTest, StartsAnewWithoutTriggersWhenItIsActivated) {
    m_figure.SetActive(false);
    Animator& animator = MakeAnimator();
    EXPECT_FALSE(animator.Initialised());
    m_figure.SetActive(true);
    animator.SetTrigger("stop");
    Step(0.5f);
    EXPECT_EQ(animator.StateName(), "Off");

    // This trigger is still waiting when the animator is disabled. Had it survived, the animator
    // would go to Off again instead of being halfway through Intro.
    animator.SetTrigger("stop");
    animator.SetEnabled(false);
    Step(0.5f);
    animator.SetEnabled(true);
    Step(0.5f);
    EXPECT_EQ(animator.StateName(), "Intro");
    EXPECT_EQ(animator.NormalisedTime(), 0.5f);
}

TEST_F(AnimatorTest, NoDataLeadsATransitionOutOfItsStates) {
    EXPECT_ANY_THROW(AddAuthored<Animator>(m_figure, "{ states: { A: {}, B: {} }, any: { go: B }, machine: [{}] }"));
}

TEST_F(AnimatorTest, OnlyRealTimeGoesOnInAPause) {
    // Both animators sit on the same figure, so the test compares their times and not the
    // position.
    const Animator &scaled = MakeAnimator(), &real = MakeAnimator("realTime: true,");
    Clock::SetScale(0);
    Step(0.5f);
    EXPECT_EQ(scaled.NormalisedTime(), 0);
    EXPECT_EQ(real.NormalisedTime(), 0.5f);
}

}
