/*
 * Tests the player that moves a figure by clips: wrap modes, events, fades, layers, queues, copies
 * and memory use. The tests share a few clips whose x tells directly which time or which mixture
 * was applied. They start clips, advance by frames of chosen lengths and read the position and the
 * notes that events leave on the puppet.
 */
#include "engine/animation/ClipFixture.h"
#include "support/AllocationCounter.h"

using namespace engine;

namespace {

using ClipPlayerTest = ClipFixture;

// The clip lasts one second and x is 8 times its share, so 0.75 puts the figure at 6.
constexpr const char* slide = R"(slide: { tracks: { .: { position.x: { 0: 0, 1 Linear: 8 } } },
                                          events: { 0: { Note: a }, 0.5: { Note: b }, 1: { Note: c } } })";
// The two clips stand still at x = 2 and x = 10, so x shows their weights. Only "near" moves the
// hips, which reveals whether they go back afterwards.
constexpr const char* stands = "near: { wrap: Hold, tracks: { .: { position.x: 2 }, Hips: { position.y: 1 } } }, "
                               "far: { wrap: Hold, tracks: { .: { position.x: 10 } } }";

TEST_F(ClipPlayerTest, WrapModesAndEventsHoldOverFramesOfAnyLength) {
    // Each "|" ends a frame, so the notes show which events fell into it. At speed 2, a loop of
    // 1.25 seconds covers 2.5 rounds and gives "abcabcab". Backwards from 0, the first quarter
    // starts at the far end and gives only "c". Times are binary fractions, so they can be
    // compared exactly.
    const struct {
        Wrap wrap;
        float start, speed;
        std::vector<float> frames;
        const char* notes;
        float share, x;
        bool playing;
    } cases[] = {
        {Wrap::Once, 0, 1, {0.25f, 0.25f, 0.25f}, "a|b||", 0.75f, 6, true},
        {Wrap::Once, 0, 1, {5, 1}, "abc||", 1, 8, false},
        {Wrap::Once, 1, -1, {0.75f, 1}, "cb|a|", 0, 0, false},
        {Wrap::Once, 0.5f, 0, {1}, "|", 0.5f, 4, true},
        {Wrap::Hold, 0, 1, {1, 1}, "abc||", 1, 8, true},
        {Wrap::Loop, 0, 1, {1, 0.25f}, "abca||", 1.25f, 2, true},
        {Wrap::Loop, 0, 2, {1.25f}, "abcabcab|", 2.5f, 4, true},
        {Wrap::Loop, 0, -1, {0.25f, 1}, "c|bac|", -1.25f, 6, true},
    };
    ClipPlayer& player = PlayerWith(slide);
    ClipState& state = *player.State("slide");
    for (const auto& [wrap, start, speed, frames, notes, share, x, playing] : cases) {
        SCOPED_TRACE(notes);
        // All rows use the same state, so the last row's clip has to end before the new wrap mode,
        // time and speed are written.
        player.StopAll();
        m_puppet.notes.clear();
        state.SetWrap(wrap);
        state.SetTime(start);
        state.SetSpeed(speed);
        player.Play("slide");
        for (const float seconds : frames) {
            Step(seconds);
            m_puppet.notes += '|';
        }
        EXPECT_EQ(m_puppet.notes, notes);
        EXPECT_EQ(state.NormalisedTime(), share);
        EXPECT_EQ(X(), x);
        EXPECT_EQ(player.IsPlayingAny(), playing);
    }
}

TEST_F(ClipPlayerTest, AHandlerMayPutAnEndToTheEventsThatAreDue) {
    // From the mildest to the harshest end: the last handler destroys the object at once, while
    // its player is still handing out events.
    const std::function<void(ClipPlayer&)> handlers[] = {
        [](ClipPlayer& player) { player.Stop("slide"); },
        [](ClipPlayer& player) { player.GetObject().SetActive(false); },
        [](ClipPlayer& player) { player.GetObject().Destroy(); },
        [](ClipPlayer& player) { player.GetObject().DestroyNow(); },
    };
    for (const auto& handler : handlers) {
        Puppet& puppet = Make<Puppet>();
        ClipPlayer& player = AddAuthored<ClipPlayer>(puppet.GetObject(), fmt::format("{{ clips: {{ {} }} }}", slide));
        int calls = 0;
        puppet.onNote = [&] {
            ++calls;
            handler(player);
        };
        player.Play("slide");
        // Two seconds pass all three events of the clip, yet the first one's handler ends it, so
        // the other two must not arrive.
        Step(2);
        EXPECT_EQ(calls, 1);
    }
}

TEST_F(ClipPlayerTest, TheLastEventComesBeforeTheEndAndMayStartTheClipAgain) {
    ClipPlayer& player = PlayerWith("a: { events: { 1: [{ Count: 2 }, { Note: end }] } }");
    // Events at the same time run in their written order, so Count comes before the note that
    // restarts the clip. Two rounds of 2 give 4. If the player ended the clip after its events
    // without looking again, it would also end the new start, and the second round would be
    // missing.
    m_puppet.onNote = [&] {
        EXPECT_TRUE(player.IsPlaying("a"));
        player.Stop("a");
        player.Play("a");
    };
    player.Play("a");
    Step(1);
    Step(1);
    EXPECT_EQ(m_puppet.counted, 4);
}

TEST_F(ClipPlayerTest, SamplingPosesWithoutEventsAndUsesUpTheWrittenTime) {
    ClipPlayer& player = PlayerWith(slide);
    ClipState& state = *player.State("slide");
    state.SetTime(0.5f);
    state.SetEnabled(true);
    state.SetWeight(1);
    player.Sample();
    state.SetEnabled(false);
    EXPECT_EQ(X(), 4);
    EXPECT_EQ(m_puppet.notes, "");

    player.Play("slide");
    // The written time of 0.5 was used up by the sample, so Play begins at 0. After 0.25 and 0.125
    // seconds x is 8 * 0.375 = 3.
    Step(0.25f);
    player.Play("slide"); // continues, because it is playing already
    Step(0.125f);
    EXPECT_EQ(X(), 3);
    player.Stop("slide");
    Step(0.25f);
    EXPECT_EQ(X(), 3);
    EXPECT_FALSE(player.Play("unknown"));
    EXPECT_FALSE(player.State("unknown"));
}

TEST_F(ClipPlayerTest, CrossFadesEndEvenIfAskedForInEveryFrame) {
    ClipPlayer& player = PlayerWith(stands, "returnToRest: true,");
    player.Play("near");
    Step(1);
    for (const float x : {4, 6, 8, 10}) {
        // Asking again must not restart the fade. Its weight grows by a quarter in each frame, so
        // the first x is 2 * 0.75 + 10 * 0.25 = 4, and the fourth frame completes it.
        player.CrossFade("far", 1);
        Step(0.25f);
        EXPECT_FLOAT_EQ(X(), x);
    }
    EXPECT_FALSE(player.IsPlaying("near"));
    EXPECT_EQ(m_hips.LocalPosition().y, 0);
}

TEST_F(ClipPlayerTest, HigherLayersOverrideByTheirWeight) {
    ClipPlayer& player = PlayerWith(stands);
    player.State("near")->SetLayer(1);
    // A fade of 0 seconds sets the weight at once. The upper layer takes 0.75 and leaves the rest
    // to the lower one: 2 * 0.75 + 10 * 0.25 = 4.
    player.Blend("near", 0.75f, 0);
    player.Play("far");
    Step(1);
    EXPECT_FLOAT_EQ(X(), 4);
}

TEST_F(ClipPlayerTest, PlaysTheDefaultAtEachActivationAndQueuedClipsAfterIt) {
    ClipPlayer& player = PlayerWith(fmt::format("{}, {}", slide, stands), "automatic: true,");
    Step(0.75f);
    // Switching the figure off and on restarts the default clip. If it went on from 0.75 instead,
    // x would not be 4 half a second later.
    m_figure.SetActive(false);
    m_figure.SetActive(true);
    player.PlayQueued("far");
    Step(0.5f);
    EXPECT_EQ(X(), 4);
    // The first of these steps brings the slide to its end, and the next one shows the queued
    // clip.
    Step(0.5f);
    Step(0.5f);
    EXPECT_EQ(X(), 10);
}

TEST_F(ClipPlayerTest, ACopyMovesItselfAndKeepsItsClipsWhenTheOriginalGoes) {
    PlayerWith(stands, "automatic: true,");
    Object& copy = m_figure.Copy();
    // This reference doesn't keep the clip alive. It shows that the copy's player does, and that
    // the clip goes when the last player has gone.
    const Ref<Clip> clip = copy.Get<ClipPlayer>().DefaultClip();
    m_figure.Destroy();
    RunFrames(2);
    EXPECT_TRUE(clip);
    EXPECT_EQ(copy.FindChild("Hips")->LocalPosition().y, 1);
    copy.Destroy();
    RunFrames(2);
    EXPECT_FALSE(clip);
}

TEST_F(ClipPlayerTest, ASteadyFrameAllocatesNothing) {
    ClipPlayer& player = PlayerWith(fmt::format("{}, run: {{ wrap: Loop, events: {{ 0.1: {{ Count: 1 }} }}, tracks: "
                                                "{{ .: {{ Puppet.weight: {{ 0: 0, 0.2: 1 }} }} }} }}",
                                                stands));
    const auto changeClips = [&] {
        for (const char* clip : {"run", "near"}) {
            player.CrossFade(clip);
            RunFrames(30);
        }
    };
    // The first round is not counted, as buffers may still grow then. The second repeats the same
    // changes and must find all the room it needs.
    changeClips();
    const AllocationCounter allocations;
    changeClips();
    EXPECT_EQ(allocations.Count(), 0u);
}

}
