#include "common/audio/Audio.h"
#include "app/modes/GameState.h"
#include "common/audio/RandomAudioClipPlayer.h"
#include "common/events/EventDispatch.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "core/systems/ProcessManager.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Speakers.h"
#include "online/adverts/QVAdvertisement.h"
#include "run/sound/GameMusic.h"
#include "run/track/generation/TrackGenerator.h"
#include "support/BootedGameTest.h"
#include "support/CoreTest.h"

namespace {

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

TEST_F(AudioTest, ASourceThatHasEndedNeitherCountsNorTakesTheStop) {
    const Ref<SoundClip> clip = MakeClip(0.05f);
    Audio::PlayClip(clip, false);
    RunFrames(5);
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
    RunSeconds(2);
    Audio::Stop(hum);
    Audio::UnpauseAll();
    EXPECT_TRUE(Audio::IsPlaying(soft));
    EXPECT_FLOAT_EQ(VolumeOf(soft), 0.2f);
    EXPECT_FALSE(Audio::IsPlaying(stopped));

    Audio::PauseAll();
    Audio::SetSFXEnabled(false);
    Audio::UnpauseAll();
    EXPECT_EQ(VolumeOf(soft), 0);
}

TEST_F(AudioTest, The21stSoundCutsTheOldestAndEndedSourcesGoBack) {
    const Ref<SoundClip> oldest = MakeClip(1), other = MakeClip(1);
    const Ref<Object> handle = Audio::PlayClip(oldest, false);
    for (int i = 0; i < 19; ++i) Audio::PlayClip(other, false);
    EXPECT_TRUE(Audio::IsPlaying(oldest));
    Audio::PlayClip(other, false);
    EXPECT_FALSE(Audio::IsPlaying(oldest));
    RunSeconds(1.5);
    EXPECT_FALSE(handle->Active());
}

TEST_F(AudioTest, AFloodOfShortSoundsCutsNoLoopAndTakesSilentSourcesFirst) {
    const Ref<SoundClip> wind = MakeClip(1), fanfare = MakeClip(5), ring = MakeClip(0.05f);
    Audio::PlayClip(wind, true);
    Audio::PlayClip(fanfare, false);
    for (int frame = 0; frame < 60; ++frame) {
        for (int i = 0; i < 3; ++i) Audio::PlayClip(ring, false);
        RunFrames(1);
    }
    EXPECT_TRUE(Audio::IsPlaying(fanfare));
    for (int i = 0; i < 40; ++i) Audio::PlayClip(ring, false);
    EXPECT_TRUE(Audio::IsPlaying(wind));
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
    EXPECT_EQ(Random::Value(), RandomGenerator(5).NextFloat(0, 1));
}

class MusicTest : public BootedGameTest {
protected:
    void SetUp() override { ASSERT_TRUE(Boot()); }

    static SoundSource& Source() { return GameMusic::Singleton()->GetObject().Get<SoundSource>(); }
    static std::string Theme() { return Source().Playing() ? Source().Clip()->Name() : ""; }
    // With game time standing still from then on, so that the runner raises no events of his own.
    void ReachZoneTheme() {
        Play("tap PlayButton");
        ASSERT_TRUE(RunUntil([] { return Theme() == "start_jingle"; }, 20));
        ASSERT_TRUE(RunUntil([] { return Theme() == "theme_saltmere"; }));
        Clock::SetScale(0);
    }
};

TEST_F(MusicTest, FollowsARunThroughPauseAndSpring) {
    RunSeconds(1);
    EXPECT_EQ(Theme(), "theme_menu");
    EXPECT_GE(Source().Clip()->Length(), 60);
    ASSERT_NO_FATAL_FAILURE(ReachZoneTheme());
    EXPECT_GE(Source().Clip()->Length(), 60);
    EXPECT_EQ(Source().Volume(), 1);

    EventDispatch::GenerateEvent("StartGameState", GameState::Mode::PauseMenu);
    RunSeconds(0.27);
    EXPECT_FLOAT_EQ(Source().Volume(), 0.5f);

    EventDispatch::GenerateEvent("RequestNewTrackMidGame", TrackGenerator::MidGameNewTrackRequest{.destination = 1});
    EventDispatch::GenerateEvent("OnSpringDescent", 1.0f);
    RunSeconds(0.2);
    EXPECT_EQ(Theme(), "theme_saltmere");
    RunSeconds(0.1);
    EXPECT_EQ(Theme(), "theme_temple");
    EXPECT_GE(Source().Clip()->Length(), 60);
    EXPECT_FLOAT_EQ(Source().Volume(), 0.5f);

    EventDispatch::GenerateEvent("BossMusicStart");
    EventDispatch::GenerateEvent("BossMusicEnd", 1.0f);
    RunSeconds(1.2);
    EXPECT_EQ(Source().Volume(), 0);
    EventDispatch::GenerateEvent("GameMusicStart", 1.0f);
    RunSeconds(1.2);
    EXPECT_FLOAT_EQ(Source().Volume(), 0.5f);
}

TEST_F(MusicTest, StaysSilentUnderAnAdvertAlsoAfterTheBackground) {
    QVAdvertisement& adverts = *ProcessManager::GetSystem<QVAdvertisement>();
    adverts.OnShown()(AdProviderType::Stub, AdFormatType::Banner);
    EXPECT_EQ(Speakers::Volume(), 1);

    adverts.OnShown()(AdProviderType::Stub, AdFormatType::RewardedVideo);
    World::SetPaused(true);
    World::SetPaused(false);
    RunSeconds(3);
    EXPECT_EQ(Speakers::Volume(), 0);
    EXPECT_FALSE(Audio::AudioEnabled());
    adverts.OnHidden()(AdProviderType::Stub, AdFormatType::RewardedVideo);
    EXPECT_EQ(Speakers::Volume(), 1);

    World::SetPaused(true);
    World::SetPaused(false);
    RunSeconds(1.5);
    EXPECT_NEAR(Speakers::Volume(), 0.5f, 0.05f);
}

TEST_F(MusicTest, TheSwitchesAreSaved) {
    Audio::SetMusicEnabled(false);
    Audio::SetSFXEnabled(false);
    ASSERT_TRUE(Boot());
    RunSeconds(1);
    EXPECT_EQ(Theme(), "theme_menu");
    EXPECT_EQ(Source().Volume(), 0);
    EXPECT_EQ(UISoundEffectManager::Instance()->AudioSource()->Volume(), 0);
}

}
