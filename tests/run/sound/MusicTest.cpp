/*
 * Boots the whole game and checks which clip the music source plays and how loud it is, through a
 * run, a pause, a spring, boss music, adverts and a restart. Most steps raise an event, let some
 * time pass and then read the source or the speakers. Later checks build on the volume and clip
 * that earlier steps left.
 */
#include "common/AppModes.h"
#include "common/audio/Audio.h"
#include "common/audio/RandomAudioClipPlayer.h"
#include "common/events/EventDispatch.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "core/systems/ProcessManager.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Speakers.h"
#include "run/sound/GameMusic.h"
#include "run/track/generation/TrackGenerator.h"
#include "services/adverts/QVAdvertisement.h"
#include "support/BootedGameTest.h"

namespace {

class MusicTest : public BootedGameTest {
protected:
    void SetUp() override { ASSERT_TRUE(Boot()); }

    static SoundSource& Source() { return GameMusic::Singleton()->GetObject().Get<SoundSource>(); }
    // Gives an empty name while the source is not playing, so a clip that is merely assigned does
    // not count.
    static std::string Theme() { return Source().Playing() ? Source().Clip()->Name() : ""; }
    // Starts a run and waits until the zone's music plays. Then stops the game's time, so that the runner raises no
    // events.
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
    // A failed ASSERT in the helper leaves only the helper, so it has to be checked again here.
    ASSERT_NO_FATAL_FAILURE(ReachZoneTheme());
    EXPECT_GE(Source().Clip()->Length(), 60);
    EXPECT_FLOAT_EQ(Source().Volume(), 0.85f);

    EventDispatch::GenerateEvent("StartGameState", AppMode::PauseMenu);
    // The volume still changes although the clock's scale is 0.
    RunSeconds(0.27);
    EXPECT_FLOAT_EQ(Source().Volume(), 0.5f);

    // The clip changes between 0.2 and 0.3 seconds into the descent. The volume stays at 0.5
    // because the pause is still on.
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
    // The music returns to the pause's volume of 0.5, not to the 0.85 of a run.
    EventDispatch::GenerateEvent("GameMusicStart", 1.0f);
    RunSeconds(1.2);
    EXPECT_FLOAT_EQ(Source().Volume(), 0.5f);
}

TEST_F(MusicTest, StaysSilentUnderAnAdvertAlsoAfterTheBackground) {
    AdCallback& adverts = QVAdvertisement::Instance().GetAdCallback();
    adverts.FireOnShown(AdProviderType::Stub, AdFormatType::Banner);
    EXPECT_EQ(Speakers::Volume(), 1);

    adverts.FireOnShown(AdProviderType::Stub, AdFormatType::RewardedVideo);
    World::SetPaused(true);
    World::SetPaused(false);
    // Three seconds give a wrongly started fade time to be heard, as the fade at the end of this
    // test is half done after 1.5.
    RunSeconds(3);
    EXPECT_EQ(Speakers::Volume(), 0);
    EXPECT_FALSE(Audio::AudioEnabled());
    adverts.FireOnHidden(AdProviderType::Stub, AdFormatType::RewardedVideo);
    EXPECT_EQ(Speakers::Volume(), 1);

    World::SetPaused(true);
    World::SetPaused(false);
    RunSeconds(1.5);
    EXPECT_NEAR(Speakers::Volume(), 0.5f, 0.05f);
}

TEST_F(MusicTest, TheSwitchesAreSaved) {
    Audio::SetMusicEnabled(false);
    Audio::SetSFXEnabled(false);
    // The second boot has to read the switches back. Music that is switched off keeps playing at
    // volume 0.
    ASSERT_TRUE(Boot());
    RunSeconds(1);
    EXPECT_EQ(Theme(), "theme_menu");
    EXPECT_EQ(Source().Volume(), 0);
    EXPECT_EQ(UISoundEffectManager::Instance()->AudioSource()->Volume(), 0);
}

}
