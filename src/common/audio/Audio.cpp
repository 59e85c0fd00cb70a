#include "common/audio/Audio.h"
#include "common/audio/AudioSourceParams.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/scene/SpawnPool.h"
#include "engine/sound/SoundSource.h"
#include <algorithm>

REGISTER_TYPE(Audio);

namespace {

constexpr int mostSources = 20;
constexpr float cleanUpInterval = 0.25f, despawnDelay = 0.05f;
constexpr std::string_view musicVolumeProperty = "MusicVolume", sfxVolumeProperty = "SfxVolume";

void Silence(Object& source) {
    source.Get<SoundSource>().Stop();
    source.Get<AudioSourceParams>().SetIsPaused(false);
}

bool IsInUse(Ref<Object> source) { return Audio::IsPlaying(source) || source->Get<AudioSourceParams>().IsPaused(); }

}

void Audio::OnStart() {
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Audio::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterInterest(this, &Audio::Event_OnGameDataLoaded);

    State& state = Shared<State>();
    state.sourceTemplate = Object::MakeTemplate("AudioSource");
    state.sourceTemplate->Add<SoundSource>();
    state.sourceTemplate->Add<AudioSourceParams>();
    state.pool = GetObject().Add<SpawnPool>();
    state.pool->SetPoolName("AudioSources");
    state.pool->AddSubPool(
        {.source = state.sourceTemplate, .preload = mostSources, .limited = true, .limit = mostSources});
    state.paused = false;
}

void Audio::OnUpdate() {
    if (Paused()) return;
    if (m_cleanUpTimer <= cleanUpInterval) {
        m_cleanUpTimer += Clock::FixedStep();
        return;
    }
    m_cleanUpTimer = 0;
    for (const Ref<Object>& source : HandedOutSources())
        if (!IsPlaying(source)) Shared<State>().pool->Return(source, despawnDelay);
}

Ref<Object> Audio::Play(Ref<SoundClip> clip, bool loop, float pitch, float ownVolume) {
    const State& state = Shared<State>();
    if (!clip || !state.pool) return {};
    // Don't play the same clip twice at the same moment. Return no handle, because the sound belongs to another caller.
    if (!loop && HasJustBegun(clip)) return {};
    MakeRoom();
    const Ref<Object> handle = state.pool->Spawn(state.sourceTemplate);
    if (!handle) return {};

    Silence(*handle);
    handle->Get<AudioSourceParams>().SetOwnVolume(ownVolume);
    SoundSource& source = handle->Get<SoundSource>();
    source.SetVolume(SwitchedVolume() * ownVolume);
    source.SetClip(clip);
    source.SetLoop(loop);
    source.SetPitch(pitch);
    source.Play();
    OnPlayed()(clip->Name(), clip->Length());
    return handle;
}

// Frees a sound source if all are in use. Stops looping sounds last, so that many ring sounds cannot end the wind sound
// of a boost.
void Audio::MakeRoom() {
    const PooledList<Ref<Object>> sources = HandedOutSources();
    if (std::ssize(sources) < mostSources) return;
    Shared<State>().pool->Return(std::ranges::min(sources, {}, [](Ref<Object> source) {
        return std::pair(IsInUse(source), IsInUse(source) && source->Get<SoundSource>().Loop());
    }));
}

PooledList<Ref<Object>> Audio::HandedOutSources() {
    const Ref<SpawnPool> pool = Shared<State>().pool;
    return pool ? pool->HandedOut() : PooledList<Ref<Object>>();
}

Ref<Object> Audio::FindSourceOf(Ref<SoundClip> clip) {
    for (const Ref<Object>& source : HandedOutSources())
        if (source->Get<SoundSource>().Clip() == clip) return source;
    return {};
}

bool Audio::HasJustBegun(Ref<SoundClip> clip) {
    return std::ranges::any_of(HandedOutSources(), [clip](const Ref<Object>& handle) {
        const SoundSource& source = handle->Get<SoundSource>();
        return source.Clip() == clip && source.Playing() && source.Position() < ShortestPause * source.Pitch();
    });
}

bool Audio::IsPlaying(Ref<SoundClip> clip) { return bool(FindSourceOf(clip)); }

bool Audio::IsPlaying(Ref<Object> handle) { return handle && handle->Active() && handle->Get<SoundSource>().Playing(); }

void Audio::Stop(Ref<SoundClip> clip) {
    if (const Ref<Object> source = FindSourceOf(clip)) Silence(*source);
}

void Audio::Stop(Ref<Object>& handle) {
    if (!handle || !handle->Active()) return;
    Silence(*handle);
    handle = nullptr;
}

void Audio::StopAll() {
    for (const Ref<Object>& source : HandedOutSources()) Silence(*source);
    Shared<State>().paused = false;
}

void Audio::PauseAll() {
    Shared<State>().paused = true;
    for (const Ref<Object>& source : HandedOutSources()) {
        if (!IsPlaying(source)) continue;
        source->Get<SoundSource>().Pause();
        source->Get<AudioSourceParams>().SetIsPaused(true);
    }
}

void Audio::UnpauseAll() {
    for (const Ref<Object>& source : HandedOutSources()) {
        AudioSourceParams& params = source->Get<AudioSourceParams>();
        if (!params.IsPaused()) continue;
        params.SetIsPaused(false);
        // Set the volume again, because sound effects may have been switched on or off during the pause.
        source->Get<SoundSource>().SetVolume(SwitchedVolume() * params.OwnVolume());
        source->Get<SoundSource>().Play();
    }
    Shared<State>().paused = false;
}

void Audio::SetSFXEnabled(bool enabled) {
    Shared<State>().sfxVolume = enabled ? 1 : 0;
    UpdateMenuAudio();
}

void Audio::UpdateMenuAudio() {
    if (const Ref<UISoundEffectManager> sounds = UISoundEffectManager::Instance())
        sounds->SetVolume(SwitchedVolume() * sfxVolumeMod);
}

void Audio::SetAudioEnabled(bool enabled) {
    Shared<State>().globalVolume = enabled ? 1 : 0;
    UpdateMenuAudio();
}

void Audio::Event_OnGameDataSaveRequest() {
    PropertyStore::Store(musicVolumeProperty, Shared<State>().musicVolume);
    PropertyStore::Store(sfxVolumeProperty, Shared<State>().sfxVolume);
}

void Audio::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    Shared<State>().musicVolume = std::clamp(properties.GetFloatWithDefault(musicVolumeProperty, 1), 0.0f, 1.0f);
    Shared<State>().sfxVolume = std::clamp(properties.GetFloatWithDefault(sfxVolumeProperty, 1), 0.0f, 1.0f);
    UpdateMenuAudio();
}
