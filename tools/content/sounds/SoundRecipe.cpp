// The recipe `sound:` makes a short sound from a few voices.
#include "content/sounds/Encoding.h"
#include "content/sounds/Mix.h"
#include <cmath>

namespace content {
namespace {

// The highest level of a sample. It leaves room for several sounds at the same time.
constexpr float ceiling = 0.7f;

struct SoundVoice : Instrument {
    std::string notes = "x";
    float start = 0, step = 0.08f;
    std::optional<float> length; // how long each step of a note is held, in seconds
    DESCRIBE(SoundVoice, Instrument, notes, start, step, length)
};

struct Sound {
    std::vector<Unread> voices;
    float level = 0.5f; // how loud the sound is to the ear; 1 is 0 LUFS
    bool stereo = false;
    std::optional<float> loop; // length of the loop in seconds
    Echo echo;
    Room room;
    DESCRIBE(Sound, void, voices, level, stereo, loop, echo, room)
};

// Returns for how many seconds a note of `steps` steps is held. If content sets no `length`, a voice that fades by
// itself is held until it has faded.
float HeldSeconds(const SoundVoice& voice, int steps) {
    if (voice.length) return *voice.length * steps;
    return voice.sustain == 0 && voice.decay > 0 ? voice.attack + voice.decay : voice.step * steps;
}

Phrase CheckedPhrase(Job& job, const SoundVoice& voice, const Authored& data) {
    CheckRange(job, data, "start", voice.start, 0, 30);
    CheckRange(job, data, "step", voice.step, 0.001f, 10);
    CheckRange(job, data, "length", voice.length.value_or(1), 0.001f, 30);
    const Result<Phrase> phrase = Phrase::Parse(voice.notes);
    if (!phrase) job.Mistake(data, phrase.error());
    return phrase.value_or(Phrase());
}

Samples Mixed(Job& job, const Sound& sound) {
    InstrumentLibrary library(job);
    std::vector<std::pair<SoundVoice, Phrase>> voices;
    for (const Unread& unread : sound.voices) {
        const auto voice = library.Load<SoundVoice>(unread.data);
        voices.emplace_back(voice, CheckedPhrase(job, voice, unread.data));
    }
    if (!job.Mistakes().empty()) return {};

    Mix mix;
    for (const auto& [voice, phrase] : voices)
        for (const Phrase::Note& note : phrase.notes)
            mix.Play(voice, note, {voice.start + note.step * voice.step, HeldSeconds(voice, note.steps)});
    return std::move(mix).Finish(sound.echo, sound.room);
}

void MakeSound(Job& job) {
    Sound sound;
    job.Load(sound, job.Source());
    CheckRange(job, job.Source(), "level", sound.level, 0.01f, 1);
    CheckRange(job, job.Source(), "loop", sound.loop.value_or(1), 0.01f, 30);
    CheckEffects(job, job.Source(), sound.echo, sound.room);
    Samples samples = Mixed(job, sound);
    if (!job.Mistakes().empty()) return;

    if (!sound.stereo)
        for (Sample& sample : samples) sample = Sample((sample.x + sample.y) / 2);
    if (sound.loop) FoldIntoLoop(samples, SampleCount(*sound.loop));
    else TrimEnd(samples);
    if (!IsAudible(samples))
        return job.Mistake(job.Source(), "nothing can be heard; a sound needs a voice with a note");
    Amplify(samples, sound.level / std::pow(10.0f, Loudness(samples) / 20));
    Limit(samples, ceiling);

    const int channels = sound.stereo ? 2 : 1;
    job.AddAsset(job.Name(), "SoundClip",
                 Authored::Map({Field("m_channels", channels), Field("m_rate", sampleRate),
                                Field("m_samples", ToSixteenBits(samples, channels))}));
}

const Recipe sounds("sound", &MakeSound, Recipe::Slow{});

}
}
