/*
 * Mixes sounds on a fixed set of OpenAL channels and identifies them by ID. The shared Mixer owns
 * the device, the context, the channels and the sample buffers. Open() or OpenForCapture() sets it
 * up and registers Feed(), which refills music in each frame and replaces a lost device. Play()
 * gives a slot a new ID, by which the other functions find it. The macro makes alext.h declare the
 * extension functions, so it must precede the includes.
 */
#define AL_ALEXT_PROTOTYPES
#include "engine/sound/Speakers.h"
#include "engine/base/Clock.h"
#include "engine/base/Shared.h"
#include "engine/maths/Scalar.h"
#include "engine/scene/World.h"
#include "engine/sound/MixerChannel.h"
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <algorithm>
#include <cstring>
#include <fcntl.h>
#include <unistd.h>
#include <unordered_map>

namespace engine::Speakers {
namespace {

constexpr std::size_t channelCount = 48;

// Returns the clip's samples in stereo. Mono clips are converted because OpenAL would play them 4.5 dB too softly.
std::vector<std::int16_t> InStereo(const SoundClip& clip) {
    std::vector<std::int16_t> samples(clip.Samples().size() / sizeof(std::int16_t) * 2 / clip.Channels());
    std::memcpy(samples.data(), clip.Samples().data(), clip.Samples().size());
    // Spreads the samples in place, from a b to a a b b. Going backwards, each sample is read
    // before its position is overwritten.
    if (clip.Channels() == 1)
        for (std::size_t i = samples.size(); i-- > 0;) samples[i] = samples[i / 2];
    return samples;
}

// Opens the sound device. Hides the error messages that sound drivers print if there is no sound device.
ALCdevice* OpenDeviceQuietly() {
    const int console = ::dup(STDERR_FILENO), nowhere = ::open("/dev/null", O_WRONLY | O_CLOEXEC);
    // Without a copy of stderr, it couldn't be restored, so it is then left alone.
    if (console >= 0) ::dup2(nowhere, STDERR_FILENO);
    ALCdevice* const device = alcOpenDevice(nullptr);
    ::dup2(console, STDERR_FILENO);
    ::close(console);
    ::close(nowhere);
    return device;
}

constexpr ALCint deviceSettings[] = {ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};

struct Mixer : Tracked {
    struct Slot {
        MixerChannel channel;
        Channel name = Channel::None; // the sound ID that Play() returned for this slot; newer sounds have higher IDs
    };

    ~Mixer() override { Close(); }

    Result<> Open(ALCdevice* opened, const ALCint* attributes) {
        device = opened;
        if (device) context = alcCreateContext(device, attributes);
        if (!context || !alcMakeContextCurrent(context)) return Failure("there is no sound device");
        alDistanceModel(AL_NONE);
        alListenerf(AL_GAIN, volume);
        // Channels create OpenAL sources in their constructor, so the context must be current by
        // now.
        slots = std::vector<Slot>(channelCount);
        return {};
    }

    // The order matters: sources hold on to buffers, both need the context, and a device can't be
    // closed while it has a context.
    void Close() {
        slots.clear();
        for (const auto& [clip, buffer] : buffers) alDeleteBuffers(1, &buffer);
        buffers.clear();
        if (context) {
            alcMakeContextCurrent(nullptr);
            alcDestroyContext(std::exchange(context, nullptr));
        }
        if (device) alcCloseDevice(std::exchange(device, nullptr));
    }

    Result<> Start(ALCdevice* opened, const ALCint* attributes) {
        // Registered here and not in Open(), which Reopen() calls again for the same Mixer; Feed()
        // would then run twice in a frame.
        World::During(Stage::Effects, Bind<&Mixer::Feed>(this));
        return Open(opened, attributes);
    }

    void Feed() {
        ALCint connected = ALC_TRUE;
        if (device) alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
        if (!connected) Reopen();
        else
            for (Slot& slot : slots) slot.channel.Feed();
    }

    // Once a second, looks for a device in place of the lost one: a headset may have been unplugged, or the sound
    // server restarted. Loops and music then start anew.
    void Reopen() {
        if (Clock::UnscaledTime() < nextSearch) return;
        nextSearch = Clock::UnscaledTime() + 1;
        ALCdevice* const found = OpenDeviceQuietly();
        // The old slots are still intact here, so the next attempt can find their loops and music.
        if (!found) return;

        struct Sound {
            const SoundClip* clip;
            Tuning tuning;
            bool paused;
            Channel name;
        };
        std::vector<Sound> lasting;
        for (const auto& [channel, name] : slots)
            if (channel.Clip() && channel.Lasting())
                lasting.push_back({channel.Clip(), channel.LastTuning(), channel.Paused(), name});
        Close();
        if (!Open(found, deviceSettings)) return;
        // There are at most as many sounds as slots. Each keeps its old ID, so that a Voice can
        // still control it. Short sounds are dropped, and calls with their IDs find nothing.
        for (std::size_t i = 0; i < lasting.size(); ++i) {
            Play(slots[i], *lasting[i].clip, lasting[i].tuning);
            slots[i].channel.SetPaused(lasting[i].paused);
            slots[i].name = lasting[i].name;
        }
    }

    void Play(Slot& slot, const SoundClip& clip, const Tuning& tuning) {
        if (clip.Vorbis().empty()) slot.channel.PlaySamples(clip, BufferOf(clip), tuning);
        else slot.channel.PlayMusic(clip, tuning);
    }

    // Returns a free slot, or else the slot with the oldest short sound. Loops and music are replaced only if there is
    // no short sound.
    Slot& SlotToSpare() {
        // False sorts before true, so a free slot (false, false, 9) beats a busy short sound
        // (true, false, 3), which beats a loop (true, true, 1).
        return *std::ranges::min_element(slots, {}, [](const Slot& slot) {
            return std::tuple(slot.channel.Busy(), slot.channel.Lasting(), slot.name);
        });
    }

    ALuint BufferOf(const SoundClip& clip) {
        // A new entry starts at 0, which no generated buffer has as its name, so the samples are
        // uploaded only when the clip is first played.
        ALuint& buffer = buffers[&clip];
        if (buffer) return buffer;
        alGenBuffers(1, &buffer);
        const std::vector<std::int16_t> samples = InStereo(clip);
        alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), samples.size() * sizeof samples[0], clip.Rate());
        return buffer;
    }

    float volume = 1;
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::vector<Slot> slots; // empty without a sound device
    std::unordered_map<const SoundClip*, ALuint> buffers;
    std::uint32_t lastName = 0;
    double nextSearch = 0;
};

MixerChannel* Find(Channel name) {
    Mixer* mixer = SharedIfMade<Mixer>();
    // Unused slots are named None, so a search for None would find one of them.
    if (!mixer || name == Channel::None) return nullptr;
    const auto slot = std::ranges::find(mixer->slots, name, &Mixer::Slot::name);
    return slot == mixer->slots.end() ? nullptr : &slot->channel;
}

}

float Volume() { return Shared<Mixer>().volume; }

void SetVolume(float volume) {
    Mixer& mixer = Shared<Mixer>();
    mixer.volume = Clamp01(volume);
    // Without a context, the volume is only stored, and Mixer::Open() applies it later.
    if (mixer.context) alListenerf(AL_GAIN, mixer.volume);
}

Result<> Open() { return Shared<Mixer>().Start(OpenDeviceQuietly(), deviceSettings); }

Result<> OpenForCapture() {
    constexpr ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                     ALC_FLOAT_SOFT,           ALC_FREQUENCY,   44100,
                                     ALC_OUTPUT_LIMITER_SOFT,  ALC_FALSE,       0};
    return Shared<Mixer>().Start(alcLoopbackOpenDeviceSOFT(nullptr), attributes);
}

void Capture(std::span<float> samples) {
    // OpenAL counts frames of two values here: 882 floats are 441 frames, or 10 ms.
    alcRenderSamplesSOFT(Shared<Mixer>().device, samples.data(), samples.size() / 2);
}

Channel Play(const SoundClip& clip, const Tuning& tuning) {
    Mixer& mixer = Shared<Mixer>();
    if (mixer.slots.empty()) return Channel::None;
    Mixer::Slot& slot = mixer.SlotToSpare();
    mixer.Play(slot, clip, tuning);
    // Counting starts at 1, because 0 is None. Overwriting the name makes the ID of a replaced
    // sound invalid.
    return slot.name = Channel(++mixer.lastName);
}

void Retune(Channel channel, const Tuning& tuning) {
    if (MixerChannel* found = Find(channel)) found->Retune(tuning);
}

void SetPaused(Channel channel, bool paused) {
    if (MixerChannel* found = Find(channel)) found->SetPaused(paused);
}

void Stop(Channel channel) {
    if (MixerChannel* found = Find(channel)) found->Stop();
}

void Forget(const SoundClip& clip) {
    Mixer* mixer = SharedIfMade<Mixer>();
    if (!mixer) return;
    // Channels must let go of the buffer before it can be deleted.
    for (Mixer::Slot& slot : mixer->slots)
        if (slot.channel.Clip() == &clip) slot.channel.Stop();
    // The result is empty for a clip without a buffer, such as music. The entry must go too,
    // because a later clip could have the same address.
    if (const auto buffer = mixer->buffers.extract(&clip)) alDeleteBuffers(1, &buffer.mapped());
}

}
