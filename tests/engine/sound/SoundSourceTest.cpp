/*
 * Checks how a sound source keeps time and what reaches the speakers. The timing tests run frames
 * and compare the unscaled clock with the length of a clip, without opening the speakers. The
 * loudness tests first open them for capture, then read the level of the mix, where clips of a
 * constant level simply add up.
 */
#include "engine/sound/SoundSource.h"
#include "support/AllocationCounter.h"
#include "support/WorldTest.h"

using namespace engine;

namespace {

class SoundSourceTest : public WorldTest {
protected:
    // Makes a clip with a constant level, which is easy to find in a mix.
    static SoundClip& Steady(float seconds, std::int16_t level = 400) {
        return SoundClip::FromSamples("steady", std::vector(std::size_t(seconds * 44100) * 2, level), 2, 44100);
    }

    // Measures unscaled time, because a test may have stopped the scaled clock.
    double SecondsUntilSilent() {
        const double start = Clock::UnscaledTime();
        EXPECT_TRUE(RunUntil([this] { return !m_source.Playing(); }));
        return Clock::UnscaledTime() - start;
    }

    // Turns the last captured sample back into 16-bit units, so a clip of level 400 at full volume
    // reads about 400.
    static int HeardLevel() {
        std::array<float, 16384> mix; // long enough for a change of volume to settle
        Speakers::Capture(mix);
        return RoundToInt(mix.back() * 32768);
    }

    // The end of a sound is noticed between frames, so a measured time can be late by a frame.
    static constexpr double margin = 1.5 * frameTime;
    SoundSource& m_source = Make<SoundSource>();
};

TEST_F(SoundSourceTest, EndsByTheUnscaledClockAndItsPitch) {
    Clock::SetScale(0);
    m_source.SetClip(Steady(2));
    m_source.Play();
    RunSeconds(1);
    // One second of the clip is left, which takes half a second at double pitch.
    m_source.SetPitch(2);
    EXPECT_NEAR(SecondsUntilSilent(), 0.5, margin);

    m_source.SetLoop(true);
    EXPECT_FALSE(m_source.Playing());
    EXPECT_TRUE(m_source.Clip());
}

TEST_F(SoundSourceTest, GoesOnAfterAPauseAndElseStartsAnew) {
    m_source.SetClip(Steady(2));
    m_source.Play();
    RunSeconds(1);
    // Starts from zero, as the source isn't paused. After another 0.5 s, 1.5 s of the 2 s remain;
    // going on instead would leave 0.5 s.
    m_source.Play();
    RunSeconds(0.5);
    m_source.Pause();
    EXPECT_FALSE(m_source.Playing());
    RunSeconds(5);
    m_source.Play();
    EXPECT_NEAR(SecondsUntilSilent(), 1.5, margin);
}

TEST_F(SoundSourceTest, FinishesItsRoundWhenTheLoopIsSwitchedOff) {
    m_source.SetClip(Steady(1));
    m_source.SetLoop(true);
    m_source.Play();
    // This is a quarter into the fourth round, so 0.75 s remain.
    RunSeconds(3.25);
    m_source.SetLoop(false);
    EXPECT_NEAR(SecondsUntilSilent(), 0.75, margin);
}

TEST_F(SoundSourceTest, FollowsItsObject) {
    m_source.SetClip(Steady(1));
    m_source.SetPlaysOnActivation(true);
    m_source.PlayOnce(Steady(1));
    m_source.GetObject().SetActive(false);
    // Has no effect while the object is inactive. The sound after activation comes from
    // SetPlaysOnActivation.
    m_source.Play();
    EXPECT_FALSE(m_source.Playing());
    m_source.GetObject().SetActive(true);
    EXPECT_TRUE(m_source.Playing());
}

TEST_F(SoundSourceTest, PlayingAgainAndAgainAllocatesNothing) {
    SoundClip& clip = Steady(0.1f);
    const auto playMany = [&] {
        for (int i = 0; i < 50; ++i) m_source.PlayOnce(clip), RunFrames(1);
    };
    // The first round may allocate; the counter starts after it.
    playMany();
    const AllocationCounter allocations;
    playMany();
    EXPECT_EQ(allocations.Count(), 0);
}

TEST_F(SoundSourceTest, AllThatSoundsIsHeardAtItsVolume) {
    Speakers::OpenForCapture().value();
    SoundClip& clip = Steady(5);
    for (int i = 0; i < 24; ++i) m_source.PlayOnce(clip, 0.5f);
    m_source.PlayOnce(nullptr);
    EXPECT_NEAR(HeardLevel(), 24 * 200, 50);
    // The volumes multiply: 400 * 0.5 * 0.5 * 0.5 leaves 50 for each of the 24 sounds.
    m_source.SetVolume(0.5f);
    Speakers::SetVolume(0.5f);
    EXPECT_NEAR(HeardLevel(), 24 * 50, 50);
    m_source.Pause();
    EXPECT_NEAR(HeardLevel(), 0, 5);
    m_source.Play();
    EXPECT_NEAR(HeardLevel(), 24 * 50, 50);

    clip.Destroy();
    EXPECT_FALSE(m_source.Playing());
    EXPECT_NEAR(HeardLevel(), 0, 5);
}

TEST_F(SoundSourceTest, AMonoClipIsAsLoudAsAStereoOne) {
    Speakers::OpenForCapture().value();
    m_source.PlayOnce(SoundClip::FromSamples("mono", std::vector<std::int16_t>(44100, 400), 1, 44100));
    EXPECT_NEAR(HeardLevel(), 400, 10);
}

TEST_F(SoundSourceTest, ALoopOutlastsAFloodOfShortSounds) {
    Speakers::OpenForCapture().value();
    m_source.SetClip(Steady(1));
    m_source.SetLoop(true);
    m_source.Play();
    SoundClip& silence = Steady(1, 0);
    // These have level 0, so a level of 400 can come only from the loop.
    for (int i = 0; i < 200; ++i) m_source.PlayOnce(silence);
    EXPECT_NEAR(HeardLevel(), 400, 10);
}

TEST_F(SoundSourceTest, ADamagedClipIsToldAndPlaysNothing) {
    const ExpectedErrors errors;
    Asset& clip = Asset::MakeUnfinished(SoundClip::s_type, "theme");
    Loader().LoadFields(clip, Authored::Map({Authored::Text("OggS and no more", "m_vorbis")}));
    clip.Finish();
    m_source.SetClip(static_cast<SoundClip&>(clip));
    m_source.SetLoop(true);
    m_source.Play();
    EXPECT_FALSE(m_source.Playing());
    EXPECT_EQ(errors.Texts().size(), 1u);
}

}
