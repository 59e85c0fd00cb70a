/*
 * Plays clips by name on top of ClipMixer, whose ClipState objects hold the playback. Calls look
 * up a state by its name, then start, fade, rewind or stop it. A queued clip waits until no
 * enabled state shares its layer, and Work looks at the queue again after it has advanced the
 * clips. The slots in m_clips and the mixer's states must stay in the same order, because AddClip
 * finds a state by its slot's index.
 */
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Clock.h"
#include <algorithm>

namespace engine {

REGISTER_TYPE(ClipPlayer);
DOWNLOADABLE(ClipPlayer, Play, PlayDefault, Stop, StopAll);

bool ClipPlayer::CrossFade(std::string_view name, float seconds) {
    const Ref<ClipState> state = State(name);
    if (!state) return false;
    // Otherwise a clip queued earlier on this layer would still start once the new clip has ended.
    // An unknown name returns before this and leaves the queue as it is.
    std::erase_if(m_queue, [&](const Ref<ClipState>& queued) { return queued->Layer() == state->Layer(); });
    FadeOver(*state, seconds);
    return true;
}

void ClipPlayer::Blend(std::string_view name, float weight, float seconds) {
    const Ref<ClipState> state = State(name);
    if (!state) return;
    // Start sets the weight of a disabled state to 0, so it must come before FadeTo: in the other
    // order, a fade of 0 seconds would end with weight 0. A state that is already enabled fades
    // from its present weight.
    state->Start();
    state->FadeTo(weight, seconds);
}

void ClipPlayer::PlayQueued(std::string_view name) {
    const Ref<ClipState> state = State(name);
    if (!state) return;
    m_queue.push_back(state);
    StartQueued();
}

// If A and B are queued on layer 0 and C on layer 1 while nothing plays, A starts, B stays because
// A is now enabled, and C starts. A looping clip doesn't end by itself, so clips queued behind it
// wait until it is stopped.
void ClipPlayer::StartQueued() {
    for (auto queued = m_queue.begin(); queued != m_queue.end();) {
        const auto isInTheWay = [&](const auto& state) {
            return state->Enabled() && state->Layer() == (*queued)->Layer();
        };
        if (std::ranges::any_of(States(), isInTheWay)) {
            ++queued;
            continue;
        }
        FadeOver(**queued, 0);
        queued = m_queue.erase(queued);
    }
}

void ClipPlayer::Stop(std::string_view name) {
    const Ref<ClipState> state = State(name);
    if (!state) return;
    std::erase(m_queue, state);
    state->Stop();
}

void ClipPlayer::StopAll() {
    m_queue.clear();
    for (const auto& state : States()) state->Stop();
}

void ClipPlayer::Rewind(std::string_view name) {
    if (const Ref<ClipState> state = State(name)) state->SetTime(0);
}

void ClipPlayer::RewindAll() {
    for (const auto& state : States()) state->SetTime(0);
}

bool ClipPlayer::IsPlaying(std::string_view name) {
    const Ref<ClipState> state = State(name);
    return state && state->Enabled();
}

bool ClipPlayer::IsPlayingAny() { return std::ranges::any_of(States(), &ClipState::Enabled); }

Ref<ClipState> ClipPlayer::State(std::string_view name) {
    for (const auto& state : States())
        if (state->Name() == name && state->GetClip()) return state.get();
    return {};
}

PooledList<Ref<ClipState>> ClipPlayer::AllStates() {
    PooledList<Ref<ClipState>> all;
    for (const auto& state : States())
        if (state->GetClip()) all.push_back(state.get());
    return all;
}

Ref<Clip> ClipPlayer::FindClip(std::string_view name) {
    const Ref<ClipState> state = State(name);
    return state ? state->GetClip() : nullptr;
}

bool ClipPlayer::HasClip(std::string_view name) const {
    return std::ranges::any_of(m_clips, [&](const Slot& slot) { return slot.name == name && slot.source.clip; });
}

void ClipPlayer::AddClip(Clip& clip, std::string name) {
    if (name.empty()) name = clip.Name();
    const auto slot = std::ranges::find(m_clips, name, &Slot::name);
    const auto& states = States();
    if (slot == m_clips.end()) {
        AddState(name, clip);
        m_clips.push_back({std::move(name), {clip}});
    } else if (slot->source.clip.Get() != &clip) {
        // SetClip stops the state, so adding the clip that the slot already has must not get here.
        states[slot - m_clips.begin()]->SetClip(clip);
        slot->source = {clip};
    }
}

std::string_view ClipPlayer::DefaultName() const {
    return m_default.empty() && !m_clips.empty() ? m_clips[0].name : m_default;
}

bool ClipPlayer::LoadKey(const Authored& item, Loader& loader) {
    if (item.name != "clips" && item.name != "m_clips") return false;
    if (item.IsText() && !item.IsEmpty())
        loader.Mistake(item, "clips are a map from names to clips, or a list of assets");
    m_clips.assign(item.items.size(), {});
    for (std::size_t i = 0; i < m_clips.size(); ++i) {
        const Authored& clip = item.items[i];
        m_clips[i].name = item.IsMap() ? clip.name : clip.text;
        loader.Load(m_clips[i].source, clip);
    }
    return true;
}

void ClipPlayer::OnEnable() {
    ClipMixer::OnEnable();
    if (m_automatic) PlayDefault();
}

void ClipPlayer::OnDisable() {
    m_queue.clear();
    // Disabled states are skipped because Stop would discard a time that SetTime has stored for
    // their next start.
    for (const auto& state : States())
        if (state->Enabled()) state->Stop();
}

PooledList<ClipMixer::NamedClip> ClipPlayer::AuthoredClips() const {
    PooledList<NamedClip> clips;
    // Slots without a clip are included too, so that positions in this list match the indices of
    // m_clips.
    for (const Slot& slot : m_clips) clips.push_back({slot.name, slot.source.clip});
    return clips;
}

bool ClipPlayer::Work() {
    const Ref<ClipPlayer> self = this;
    const bool playing = AdvanceClips(Clock::FrameTime());
    // `self` is null if the player was destroyed during AdvanceClips, so it is tested before any
    // member is read.
    if (!self || m_queue.empty()) return playing;
    StartQueued();
    return true;
}

}
