/*
 * Checks how sounds start, share a limited number of sources and end, mostly by the state of the
 * sources and once by the captured output. The fixture makes an Audio component, and most tests
 * drive it through static calls that return a handle to the object with the SoundSource. Time
 * moves on through RunFrames and RunSeconds, so calls with neither in between fall at the same
 * moment.
 */
#include "common/audio/Audio.h"
#include "common/audio/Music.h"
#include "common/audio/RandomAudioClipPlayer.h"
#include "common/events/EventDispatch.h"
#include "common/time/IndependantTimeDelta.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "core/systems/ProcessManager.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Speakers.h"
#include "support/CoreTest.h"

namespace {

// The samples are all zero and few: 0.05 seconds make 50. Each call creates a new clip, so a test
// about repeats must keep the one it got.
Ref<SoundClip> MakeClip(float seconds) {
    constexpr int rate = 1000;
    return SoundClip::FromSamples("clip", std::vector<std::int16_t>(int(seconds * rate)), 1, rate);
}

float VolumeOf(Ref<Object> handle) { return handle->Get<SoundSource>().Volume(); }

class AudioTest : public CoreTest {
protected:
    AudioTest() {
        Make<Audio>();
        RunFrames(1);
    }
};

TEST_F(AudioTest, AClipCountsUntilItsSourceIsFree) {
    const Ref<SoundClip> clip = MakeClip(0.05f);
    Audio::PlayClip(clip, false);
    RunFrames(5);
    EXPECT_TRUE(Audio::IsPlaying(clip));
    RunSeconds(0.5);
    EXPECT_FALSE(Audio::IsPlaying(clip));

    const Ref<Object> loop = Audio::PlayClip(clip, true);
    EXPECT_TRUE(Audio::IsPlaying(clip));
    Audio::Stop(clip);
    EXPECT_FALSE(Audio::IsPlaying(loop));
}

TEST_F(AudioTest, AfterAPauseSoundsHaveTheirOwnVolumeAndStoppedOnesStaySilent) {
    const Ref<SoundClip> hum = MakeClip(1);
    const Ref<Object> soft = Audio::PlayClip(MakeClip(1), false, 0.5f), stopped = Audio::PlayClip(hum, true);
    Audio::PauseAll();
    // The pause outlasts the clip of one second, so the sound only survives if paused time does
    // not use it up.
    RunSeconds(2);
    Audio::Stop(hum);
    Audio::UnpauseAll();
    EXPECT_TRUE(Audio::IsPlaying(soft));
    // Requested at 0.5 and played at 0.2, a factor of 0.4, which must be back after the pause.
    EXPECT_FLOAT_EQ(VolumeOf(soft), 0.2f);
    EXPECT_FALSE(Audio::IsPlaying(stopped));

    Audio::PauseAll();
    Audio::SetSFXEnabled(false);
    Audio::UnpauseAll();
    EXPECT_EQ(VolumeOf(soft), 0);
}

TEST_F(AudioTest, The21stSoundCutsTheOldestAndEndedSourcesGoBack) {
    const Ref<SoundClip> oldest = MakeClip(1);
    const Ref<Object> handle = Audio::PlayClip(oldest, false);
    // One and 19 make 20 sounds, which all fit. The next one cuts the oldest.
    for (int i = 0; i < 19; ++i) Audio::PlayClip(MakeClip(1), false);
    EXPECT_TRUE(Audio::IsPlaying(oldest));
    Audio::PlayClip(MakeClip(1), false);
    EXPECT_FALSE(Audio::IsPlaying(oldest));
    RunSeconds(1.5);
    EXPECT_FALSE(handle->Active());
}

TEST_F(AudioTest, AFloodOfShortSoundsCutsNoLoopAndTakesSilentSourcesFirst) {
    const Ref<SoundClip> wind = MakeClip(1), fanfare = MakeClip(5);
    Audio::PlayClip(wind, true);
    Audio::PlayClip(fanfare, false);
    for (int frame = 0; frame < 60; ++frame) {
        for (int i = 0; i < 3; ++i) Audio::PlayClip(MakeClip(0.05f), false);
        RunFrames(1);
    }
    EXPECT_TRUE(Audio::IsPlaying(fanfare));
    // These 40 come at one moment, more than can play together, so some must be cut, yet the loop
    // is spared.
    for (int i = 0; i < 40; ++i) Audio::PlayClip(MakeClip(0.05f), false);
    EXPECT_TRUE(Audio::IsPlaying(wind));
}

TEST_F(AudioTest, FiveWallsThatFallAtOnceSoundLikeOneThatOnlyTheFirstCanStop) {
    const Ref<SoundClip> wall = MakeClip(1);
    const Ref<Object> first = Audio::PlayClip(wall, false);
    for (int i = 0; i < 4; ++i) {
        Ref<Object> other = Audio::PlayClip(wall, false);
        // The handle is empty, since a clip that has only just started is not started again.
        // Stopping it must leave the first sound alone.
        Audio::Stop(other);
        EXPECT_TRUE(Audio::IsPlaying(first));
        EXPECT_FALSE(other);
    }
    RunSeconds(0.03);
    EXPECT_FALSE(Audio::PlayClip(wall, false));
    RunSeconds(0.03);
    EXPECT_TRUE(Audio::PlayClip(wall, false));
}

TEST_F(AudioTest, EqualSoundsOfTheInterfaceDoNotAddUpEither) {
    Speakers::OpenForCapture().value();
    auto& sounds = Make<UISoundEffectManager>();
    *static_cast<Ref<SoundSource>*>(FindMember(sounds, "audioSource").Field()) = sounds.GetObject().Add<SoundSource>();
    const Ref<SoundClip> tone = SoundClip::FromSamples("tone", std::vector<std::int16_t>(44100, 400), 1, 44100);
    for (int i = 0; i < 5; ++i) sounds.PlayAudioClip(tone);
    std::array<float, 16384> heard;
    Speakers::Capture(heard);
    // One tone has the level 400, while five added up would reach 2000.
    EXPECT_NEAR(heard.back() * 32768, 400, 10);
}

TEST_F(AudioTest, ThereIsSilenceOnceATuneHasGoneBeforeItsTurn) {
    Make<IndependantTimeDelta>();
    Object& holder = Object::Make("Music");
    const SoundSource& source = holder.Add<SoundSource>();
    Music& music = holder.Add<Music>();
    music.Play(MakeClip(10), true, 1, /*force=*/true);
    RunFrames(2);
    const Ref<SoundClip> next = MakeClip(10);
    music.Play(next, true, 1);
    RunFrames(1);
    EXPECT_TRUE(source.Playing());
    // The playing tune lasts ten seconds, so silence after three can only come from the change to
    // a tune that no longer exists.
    next->Destroy();
    RunSeconds(3);
    EXPECT_FALSE(source.Playing());
}

TEST_F(AudioTest, RandomClipsWaitWhileTheirRateIsZero) {
    const Ref<SoundClip> step = MakeClip(5);
    RandomAudioClipPlayer player({step});
    player.BeginPlaying();
    player.SetFrequencyMultiplier(0);
    for (int frame = 0; frame < 90; ++frame) player.Update();
    EXPECT_FALSE(Audio::IsPlaying(step));
    player.SetFrequencyMultiplier(1);
    player.Update();
    EXPECT_TRUE(Audio::IsPlaying(step));
}

TEST_F(AudioTest, RandomClipsLeaveTheGamesChanceAlone) {
    Random::Seed(5);
    RandomAudioClipPlayer player({MakeClip(1), MakeClip(1)});
    player.BeginPlaying();
    EXPECT_TRUE(player.GetRandomClip());
    // Holds only if the choice of a clip drew nothing from the shared generator, whose next value
    // must still be the first for seed 5.
    EXPECT_EQ(Random::Value(), RandomGenerator(5).NextFloat(0, 1));
}

}
