#include "common/audio/Audio.h"
#include "engine/io/Files.h"
#include "engine/sound/Speakers.h"
#include "play/PlayedGameTest.h"
#include "play/SpringToBoss.h"
#include "run/bosses/BossState.h"
#include "run/content/BossContentManager.h"
#include <ebur128.h>
#include <set>

namespace {

constexpr int rate = 44100;

// Records all sound, and the times at which effects begin.
class Recording : public Tracked {
public:
    struct Start {
        double time;
        std::string sound;
    };

    Recording() {
        Speakers::OpenForCapture().value();
        World::During(Stage::Effects, Bind<&Recording::TakeFrame>(this));
        Audio::OnPlayed().Add(Bind<&Recording::Note>(this));
    }
    void Restart() {
        m_samples.clear();
        m_starts.clear();
        m_seconds = 0;
    }
    const std::vector<float>& Samples() const { return m_samples; } // left and right samples alternate
    const std::vector<Start>& Starts() const { return m_starts; }

private:
    void TakeFrame() {
        m_seconds += Clock::UnscaledFrameTime();
        const std::size_t before = m_samples.size();
        m_samples.resize(2 * std::lround(m_seconds * rate));
        Speakers::Capture(std::span(m_samples).subspan(before));
    }
    void Note(std::string_view sound, float) { m_starts.emplace_back(m_seconds, std::string(sound)); }

    std::vector<float> m_samples;
    std::vector<Start> m_starts;
    double m_seconds = 0;
};

// Measures loudness as defined by EBU R128.
struct Loudness {
    explicit Loudness(std::span<const float> samples) {
        ebur128_state* meter = ebur128_init(2, rate, EBUR128_MODE_I | EBUR128_MODE_M | EBUR128_MODE_TRUE_PEAK);
        constexpr std::size_t step = 2 * rate / 10;
        for (; samples.size() >= step; samples = samples.subspan(step)) {
            ebur128_add_frames_float(meter, samples.data(), step / 2);
            ebur128_loudness_momentary(meter, &moments.emplace_back());
        }
        ebur128_loudness_global(meter, &whole);
        for (const unsigned side : {0, 1}) {
            double sidePeak;
            ebur128_true_peak(meter, side, &sidePeak);
            peak = std::max(peak, 20 * std::log10(sidePeak));
        }
        ebur128_destroy(&meter);
    }

    double whole = 0, peak = -infinity;
    std::vector<double> moments; // the loudness of the last 0.4 seconds, ten times a second
};

// Returns a WAV file. Its samples are 32-bit floats, so that parts which are too loud are not cut off.
std::string ToWav(std::span<const float> samples) {
    std::string bytes;
    const auto add = [&bytes](auto value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof value); };
    const std::uint32_t size = samples.size_bytes();
    bytes += "RIFF", add(36 + size), bytes += "WAVEfmt ", add(16);
    add(short(3)), add(short(2)), add(rate), add(8 * rate), add(short(8)), add(short(32));
    bytes += "data", add(size);
    return bytes.append(reinterpret_cast<const char*>(samples.data()), size);
}

// Test fixture that records the sound of a run with a boss battle, from the start to the results. The game runs faster
// than real time, so this takes only seconds.
class MixTest : public PlayedGameTest, public testing::WithParamInterface<int> {
protected:
    enum class Heard { Effects, Music };

    void Record(Heard heard) {
        m_recording.reset();
        LaunchNew(1, {});
        m_recording.emplace();
        ASSERT_TRUE(ReachMenu());
        Audio::SetSFXEnabled(heard == Heard::Effects);
        Audio::SetMusicEnabled(heard == Heard::Music);
        BossContentManager::Instance()->SetNextBossNameIndex(GetParam());
        ASSERT_TRUE(PressPlay());
        m_recording->Restart();

        Zolt::Tracker()->SetInvulnerable(true);
        ASSERT_TRUE(FlyUntilEvent("OnSpringEnd") && FlyUntilEvent("OnSpringEnd"));
        SpringToBoss();
        ASSERT_TRUE(FlyUntil([] { return !BossState::CurrentBossName().empty(); }, 60));
        m_boss = BossState::CurrentBossName();
        ASSERT_TRUE(FlyUntilEvent("OnBossBattleEnd") && FlyUntilEvent("OnSpringEnd"));
        Zolt::Tracker()->SetInvulnerable(false);
        ASSERT_TRUE(Die() && ReachPage(MenuEnums::menu_animal_screen, 20));
        RunSeconds(10);
        ASSERT_TRUE(PassTheAnimals());
        RunSeconds(10);
    }

    // Prints the loudest moments that are at least three seconds apart, with the sounds that began just before.
    void PrintLoudestMoments(std::vector<double> moments) const {
        constexpr int count = 10, apart = 30;
        for (int i = 0; i < count; ++i) {
            const int loudest = int(std::ranges::max_element(moments) - moments.begin());
            const double end = (loudest + 1) / 10.0;
            std::set<std::string_view> sounds;
            for (const auto& [time, sound] : m_recording->Starts())
                if (time > end - 0.6 && time < end) sounds.insert(sound);
            fmt::print("  {:5.1f} LUFS at {:5.1f} s: {}\n", moments[loudest], end, fmt::join(sounds, " "));
            for (int near = std::max(loudest - apart, 0); near < std::min(loudest + apart, int(moments.size())); ++near)
                moments[near] = -infinity;
        }
    }

    void TearDown() override {
        m_recording.reset();
        PlayedGameTest::TearDown();
    }

    std::optional<Recording> m_recording;
    std::string m_boss;
};

TEST_P(MixTest, IsLoudEnoughAndNeverTooLoud) {
    ASSERT_NO_FATAL_FAILURE(Record(Heard::Music));
    std::vector<float> mix = m_recording->Samples();
    const Loudness music(mix);
    ASSERT_NO_FATAL_FAILURE(Record(Heard::Effects));
    const Loudness effects(m_recording->Samples());
    ASSERT_EQ(mix.size(), m_recording->Samples().size());
    // Adding the samples is correct, because neither recording has gone through a limiter.
    std::ranges::transform(mix, m_recording->Samples(), mix.begin(), std::plus());
    const Loudness all(mix);

    fmt::print("{}: {:.1f} LUFS, peaks at {:.1f} dB, music {:.1f} dB below the effects\n", m_boss, all.whole, all.peak,
               effects.whole - music.whole);
    PrintLoudestMoments(effects.moments);
    if (const char* folder = std::getenv("ZOLT_MIX"))
        Files::Write(fmt::format("{}/{}.wav", folder, m_boss), ToWav(mix)).value();

    // docs/sound.md has these targets, in LUFS and dB. The results may differ a little, because not all runs sound the
    // same.
    EXPECT_NEAR(all.whole, -17, 1.5);
    EXPECT_LE(all.peak, -1);
    EXPECT_NEAR(effects.whole - music.whole, 8, 2.5);
}
INSTANTIATE_TEST_SUITE_P(Bosses, MixTest, testing::Range(0, 3));

}
