/*
 * Tests the way from a YAML recipe to a playable clip, and the texts in which notes and chords are
 * written. The fixture's Build runs one recipe as a job against a folder with two instruments,
 * keeps the mistakes in m_mistakes and turns the product into a SoundClip. SamplesOf gets 16-bit
 * samples from the clip, and Strength and Peak measure them, so most checks are about what can be
 * heard. One test also plays a clip through Speakers and compares the captured rounds.
 */
#include "content/ContentFolder.h"
#include "content/Yaml.h"
#include "content/sounds/NoteText.h"
#include "engine/io/Files.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/VorbisReader.h"
#include "support/WorldTest.h"
#include <complex>
#include <cstring>
#include <numbers>

using namespace content;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using Pcm = std::vector<std::int16_t>;
constexpr int rate = 44100;

class SoundRecipesTest : public WorldTest {
protected:
    // The instrument "low" is "hum" moved down by 12 semitones, one octave, so it sounds at 500 Hz
    // instead of 1000.
    SoundRecipesTest() {
        Files::Write(m_content / "sounds/_instruments.yaml",
                     "{ hum: { pitch: 1000, sustain: 1 }, low: { like: hum, transpose: -12 } }")
            .value();
    }

    // Builds a sound with this recipe. Returns an empty reference if there was a mistake.
    Ref<SoundClip> Build(std::string_view recipe, const std::string& yaml) {
        Loader loader;
        const ContentFolder folder(m_content.Path(), loader);
        Job job(folder, "sounds/test.yaml", "test", ParseYaml(yaml, "test.yaml", loader).value());
        Recipe::Find(recipe)->make(job);
        m_mistakes = job.Mistakes();
        // A job with mistakes is left here, before its products are touched. The mistakes replace
        // those of the previous call.
        if (!m_mistakes.empty()) return {};
        Asset& clip = Asset::MakeUnfinished(SoundClip::s_type, "test");
        loader.LoadFields(clip, job.Made().products.at(0).data);
        clip.Finish();
        return static_cast<SoundClip&>(clip);
    }

    TemporaryFolder m_content;
    std::vector<std::string> m_mistakes;
};

// Samples of several channels are interleaved. A clip holds either Vorbis data or plain samples;
// for Vorbis, the decoder must fill exactly the length that the clip claims.
Pcm SamplesOf(const SoundClip& clip) {
    Pcm samples(std::lround(clip.Length() * rate) * clip.Channels());
    if (clip.Vorbis().empty()) std::memcpy(samples.data(), clip.Samples().data(), clip.Samples().size());
    else EXPECT_EQ(VorbisReader::Open(clip.Vorbis())->Read(samples), samples.size());
    return samples;
}

// Returns the amplitude of one frequency in the first channel, measured over a fifth of a second.
double Strength(const Pcm& samples, int channels, double from, double hertz) {
    // Turns the signal back by the wanted frequency and sums it up, so that other frequencies
    // cancel out. The factor 1 - cos fades the stretch in and out, which keeps a strong tone from
    // leaking into distant frequencies. Its mean is 1, and a sine leaves half its amplitude in the
    // sum, hence the 2 at the end. The clip must go on for 0.2 s after the start, or at() throws.
    constexpr int count = rate / 5;
    constexpr double turn = 2 * std::numbers::pi;
    std::complex<double> sum;
    for (int i = 0; i < count; ++i)
        sum += samples.at((int(from * rate) + i) * channels) * (1 - std::cos(turn * i / count)) *
               std::polar(1.0, turn * hertz * i / rate);
    return 2 * std::abs(sum) / count / 32768;
}

// The negation happens in int, so a sample of -32768 gives 32768 and does not overflow.
int Peak(const Pcm& samples) { return std::max<int>(std::ranges::max(samples), -std::ranges::min(samples)); }

TEST(NoteText, ReadsLengthsRestsAndChords) {
    // C4 starts at step 0 and the dash holds it for a second step; the dot is a rest at step 2.
    // The chord starts at 3, lasts 2 steps and one more for its dash, so the bar line falls at 3 +
    // 3 = 6. The signs x and o give notes with the number 0.
    const Phrase phrase = Phrase::Parse("C4 - . F#4+Bb4:2 - | x.o- _5!").value();
    std::vector<std::string> notes;
    for (const Phrase::Note& note : phrase.notes)
        notes.push_back(fmt::format("{} at {} for {}", note.number, note.step, note.steps));
    EXPECT_THAT(notes, ElementsAre("60 at 0 for 2", "66 at 3 for 3", "70 at 3 for 3", "0 at 6 for 1", "0 at 8 for 2",
                                   "5 at 10 for 1"));
    EXPECT_THAT(phrase.barLines, ElementsAre(6));

    // The bass after the slash replaces degree 1: G is 55, and degree 8 is its octave, 67. Degrees
    // 3 and 7 still count from the A at 57: 57 + 3 = 60 and 57 + 10 = 67.
    const Chord chord = Chord::Parse("Am7/G").value();
    EXPECT_THAT((std::array{chord.Degree(1, 4), chord.Degree(3, 4), chord.Degree(7, 4), chord.Degree(8, 4)}),
                ElementsAre(55, 60, 67, 67));
    EXPECT_THAT(chord.Voiced(4), ElementsAre(69, 60, 64, 67));
}

TEST_F(SoundRecipesTest, VoicesSoundAtTheirPitchAndTime) {
    // The first voice sounds from 0 to 0.4 s and the second from 0.6 to 1 s. Measuring at 0.1 and
    // 0.7 stays inside each of them, as a measurement takes 0.2 s.
    const Pcm samples = SamplesOf(
        *Build("sound",
               "{ level: 0.5, voices: [{ like: low, step: 0.4 }, { like: hum, notes: A4, start: 0.6, step: 0.4 }] }"));
    EXPECT_GT(Strength(samples, 1, 0.1, 500), 0.3);
    EXPECT_LT(Strength(samples, 1, 0.1, 440), 0.01);
    EXPECT_GT(Strength(samples, 1, 0.7, 440), 0.3);
    EXPECT_EQ(samples.back(), 0);
}

// A tone of 1 kHz gets its level as amplitude. Sounds that seem softer to the ear get a higher amplitude, up to a
// limit.
TEST_F(SoundRecipesTest, TheLevelIsThatOfTheEar) {
    const auto peak = [this](std::string_view voice, double level) {
        return Peak(SamplesOf(*Build("sound", fmt::format("{{ level: {}, voices: [{{ {} }}] }}", level, voice)))) /
               32767.0;
    };
    EXPECT_NEAR(peak("like: hum, step: 0.5", 0.5), 0.5, 0.01);
    EXPECT_NEAR(peak("like: hum, step: 0.5", 0.25), 0.25, 0.005);
    EXPECT_GT(peak("like: hum, pitch: 60, step: 0.5", 0.25), 0.3);
    EXPECT_GT(peak("like: hum, step: 0.02, release: 0.01", 0.25), 0.5);
    // Here the limit applies: even at level 1 a tone this short gets an amplitude of about 0.7.
    EXPECT_NEAR(peak("like: hum, step: 0.02, release: 0.01", 1), 0.7, 0.01);
}

TEST_F(SoundRecipesTest, HighNotesFoldNothingBackBelowThemselves) {
    for (const char* wave : {"saw", "square", "triangle"}) {
        const Pcm samples = SamplesOf(
            *Build("sound", fmt::format("voices: [{{ like: hum, wave: {}, pitch: 3000, step: 0.5 }}]", wave)));
        const double note = Strength(samples, 1, 0.1, 3000);
        // Overtones above half the sample rate would come back as lower tones. The 15th of 3000 Hz
        // is 45000 Hz and would be heard at 45000 - 44100 = 900 Hz. As 44100 is a multiple of 300,
        // such tones fall on the frequencies checked here.
        for (int hertz = 300; hertz < 3000; hertz += 300)
            EXPECT_LT(Strength(samples, 1, 0.1, hertz), note / 2000) << wave << hertz;
    }
}

// At tempo 240 a beat takes 0.25 s and a bar of four beats 1 s. The chords C and F fill two bars
// and A a third, so the piece lasts 3 s. The tune holds degree 1 through each bar; the
// transposition lifts the A from 220 to 440 Hz.
const std::string piece = R"(
tempo: 240
loudness: -14
instruments: { tune: { like: hum, perBeat: 1, legato: 1, release: 0.02, room: 0.3 } }
sections:
  first: { chords: C F, tune: "1:4" }
  second: { like: first, chords: A, transpose: 12 }
order: [first, second]
)";

TEST_F(SoundRecipesTest, MusicFollowsItsChordsAndIsTheSameAtEveryBuild) {
    const Ref<SoundClip> clip = Build("music", piece);
    EXPECT_EQ(clip->Vorbis(), Build("music", piece)->Vorbis());
    EXPECT_EQ(clip->Length(), 3);

    const Pcm samples = SamplesOf(*clip);
    for (const auto& [time, hertz] : {std::pair(0.5, 261.6), {1.5, 349.2}, {2.5, 440}})
        EXPECT_GT(Strength(samples, 2, time, hertz), 0.1) << hertz;
    // Only the last bar has this A, so at time 0 it can come from nothing but the end of the loop.
    EXPECT_GT(Strength(samples, 2, 0, 440), 0.005) << "the room rings on into the next round";
}

TEST_F(SoundRecipesTest, MusicThatPlaysOnceEndsInTime) {
    const Ref<SoundClip> clip = Build("music", "loop: false\n" + piece);
    EXPECT_EQ(clip->Length(), 3);
    // Measures from 2.75 to 2.95 s, just before the end, so a fade that began too early would
    // show.
    EXPECT_GT(Strength(SamplesOf(*clip), 2, 2.75, 440), 0.1) << "its last note sounds until then";
}

TEST_F(SoundRecipesTest, LoudMusicDoesNotClip) {
    const Ref<SoundClip> clip = Build("music", R"(
loudness: -8
instruments: { drum: { pitch: 60, bend: 30, hiss: { level: 0.3, decay: 0.05 } } }
sections: { all: { chords: C, drum: "X..o" } })");
    // The lower bound makes sure that the music is really loud and was not just turned down to
    // avoid clipping.
    EXPECT_THAT(Peak(SamplesOf(*clip)), testing::AllOf(testing::Gt(24000), testing::Lt(32000)));
}

TEST_F(SoundRecipesTest, MusicLoopsOnTheSpeakersWithoutAGap) {
    Speakers::OpenForCapture().value();
    SoundSource& source = Make<SoundSource>();
    source.SetClip(Build("music", piece));
    source.SetLoop(true);
    source.Play();

    const Pcm round = SamplesOf(*source.Clip());
    Pcm heard(3 * round.size());
    // One frame is 1/60 s in stereo, 1470 samples. A round of 3 s has 264600, which is 180 frames,
    // so the loop below fills the three rounds exactly. With a length that is no multiple of a
    // frame, the last one would be written past the end.
    std::array<float, 2 * rate / 60> frame;
    for (std::size_t at = 0; at < heard.size(); at += frame.size()) {
        Speakers::Capture(frame);
        std::ranges::transform(frame, heard.begin() + at, [](float sample) { return std::int16_t(sample * 32767); });
        RunFrames(1);
    }
    int largestStep = 0, largestChange = 0;
    // The samples two apart belong to the same channel. The range includes the seam after the
    // first round, and comparing with one round later reaches to the end of the third.
    for (std::size_t i = round.size() / 2; i < 2 * round.size(); ++i) {
        largestStep = std::max(largestStep, std::abs(heard[i] - heard[i - 2]));
        largestChange = std::max(largestChange, std::abs(heard[i + round.size()] - heard[i]));
    }
    // 8.5 s is 2.5 s into the third round, where the A sounds.
    EXPECT_GT(Strength(heard, 2, 8.5, 440), 0.1);
    EXPECT_LT(largestStep, 2000) << "a click";
    EXPECT_LT(largestChange, 10) << "a round differs from the one before";
}

TEST_F(SoundRecipesTest, TellsMistakes) {
    const struct {
        const char *recipe, *yaml, *hint;
    } cases[] = {
        {"sound", "voices: [{ like: humm }]", "did you mean \"hum\""},
        {"sound", "voices: [{ notes: C4 H4 }]", "\"H4\" is no note"},
        {"sound", "voices: [{ decy: 1 }]", "decay"},
        {"sound", "voices: [{ unison: 0 }]", "from 1 to 9"},
        {"sound", "{ echo: { feedback: 1 }, voices: [hum] }", "feedback"},
        {"sound", "voices: []", "nothing can be heard"},
        {"music", "sections: { a: { chords: C Gx, hum: x } }", "\"Gx\" is no chord"},
        {"music", "sections: { a: { hum: x } }", "needs `chords`"},
        {"music", "sections: { a: { chords: C, harp: x } }", "harp"},
        {"music", "sections: { a: { chords: C, hum: C4:16 | C4:15 } }", "bar 2 has 15 steps; it needs 16"},
        {"music", "{ sections: { a: { chords: C, hum: x } }, order: [a, b] }", "\"b\""},
    };
    for (const auto& [recipe, yaml, hint] : cases) {
        EXPECT_FALSE(Build(recipe, yaml));
        EXPECT_THAT(m_mistakes, ElementsAre(testing::AllOf(HasSubstr("test.yaml:1"), HasSubstr(hint)))) << yaml;
    }
}

}
