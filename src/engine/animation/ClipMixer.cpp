/*
 * Turns the enabled clips into one mixed pose per frame. While the mixer is enlisted, BusyList
 * calls Work(), and the subclass hands the elapsed time to AdvanceClips(). This advances the
 * states, writes the pose through Sample(), and only then lets the states finish the frame, so
 * event handlers find the objects already moved.
 */
#include "engine/animation/ClipMixer.h"
#include <algorithm>

namespace engine {

REGISTER_TYPE(ClipMixer);

namespace {

bool Hears(Component& component, const ClipEvent& event) {
    const Member* member = FindMember(component, event.operation).member;
    // A function may take fewer parameters than the event offers: one without parameters also
    // hears an event that has an argument.
    return member && !member->IsField() && member->parameters.size() <= (event.argument.IsNone() ? 0 : 1);
}

}

void ClipMixer::Sample() {
    PooledList<const ClipState*> playing;
    // Inserting at the upper bound sorts the clips by layer and keeps the order of m_states within
    // a layer.
    for (const auto& state : m_states)
        if (state->m_enabled && state->m_weight > 0 && state->m_clip)
            playing.insert(std::ranges::upper_bound(playing, state->m_layer, {}, &ClipState::m_layer), state.get());

    for (std::size_t i = 0; i < playing.size(); ++i) {
        const ClipState& state = *playing[i];
        const std::span<const ClipTrack> tracks = state.m_clip->Tracks();
        const float time = state.PoseTime();
        for (std::size_t track = 0; track < tracks.size(); ++track)
            m_pose.Add(state.m_targets[track], tracks[track], time, state.m_weight);
        // Close a layer only after its last clip: with the layers 0, 0 and 1, this happens at the
        // indexes 1 and 2.
        if (i + 1 == playing.size() || playing[i + 1]->m_layer != state.m_layer) m_pose.EndLayer(m_returnToRest);
    }
    m_pose.Write();
}

std::vector<std::string> ClipMixer::Misfits() const {
    std::vector<std::string> misfits;
    for (const auto& [name, clip] : AuthoredClips()) {
        if (!clip) continue;
        for (const ClipTrack& track : clip->Tracks())
            if (!track.optional && !Pose::FindOwner(GetObject(), track))
                misfits.push_back(
                    fmt::format(R"(clip "{}": nothing below "{}" fits "{}")", name, Name(), track.ToText()));
        for (const ClipEvent& event : clip->Events()) {
            // An event exactly at the end is still allowed.
            if (event.time > clip->Length())
                misfits.push_back(fmt::format(R"(clip "{}": the event "{}" lies past the end)", name, event.operation));
            if (std::ranges::none_of(GetObject().Components(), [&](Component* each) { return Hears(*each, event); }))
                misfits.push_back(
                    fmt::format(R"(clip "{}": nothing on "{}" hears "{}")", name, Name(), event.operation));
        }
    }
    return misfits;
}

void ClipMixer::OnEnable() { Busy::Enlist(*this); }

const PooledList<std::unique_ptr<ClipState>>& ClipMixer::States() {
    // The states are made once, at the first call. Later changes to the authored clips don't reach
    // them.
    if (!std::exchange(m_statesMade, true))
        for (const auto& [name, clip] : AuthoredClips()) AddState(std::string(name), clip);
    return m_states;
}

ClipState& ClipMixer::AddState(std::string name, Ref<Clip> clip) {
    return *m_states.emplace_back(new ClipState(*this, std::move(name), clip));
}

bool ClipMixer::AdvanceClips(float seconds) {
    // An event handler may destroy this mixer. The reference then becomes null, so it is tested
    // before each later use of m_states.
    const Ref<ClipMixer> self = this;
    for (const auto& state : m_states)
        if (state->m_enabled) state->Advance(seconds);
    Sample();
    // Loop by index: event handlers may add clips.
    for (std::size_t i = 0; self && i < m_states.size(); ++i) m_states[i]->FinishFrame();
    return self && std::ranges::any_of(m_states, &ClipState::m_enabled);
}

void ClipMixer::FadeOver(ClipState& state, float seconds) {
    for (const auto& other : m_states)
        if (other.get() != &state && other->m_enabled && other->m_layer == state.m_layer) other->FadeOut(seconds);
    // A new call must not delay a fade-in that is under way: with 0.2 seconds left, a call with
    // 0.5 keeps 0.2. Otherwise, calling this every frame would keep the clip from ever reaching
    // its full weight.
    const bool onItsWay = state.m_enabled && state.m_goalWeight == 1 && state.m_fadeLeft > 0;
    state.Start();
    state.FadeTo(1, onItsWay ? std::min(seconds, state.m_fadeLeft) : seconds);
}

void ClipMixer::Wake(ClipState& state) {
    // Bind all clips now, before one of them moves an object: binding stores the present pose as the rest pose.
    for (const auto& each : m_states)
        if (each.get() == &state || each->m_targets.empty()) Bind(*each);
    Busy::Enlist(*this);
}

// Finds the objects that the clip's tracks move. Called whenever the clip starts, because missing objects may have been
// added since the last start.
void ClipMixer::Bind(ClipState& state) {
    if (!state.m_clip) return;
    const std::span<const ClipTrack> tracks = state.m_clip->Tracks();
    // Targets found earlier are kept, and the loop searches again only for tracks that are still
    // unbound.
    state.m_targets.resize(tracks.size(), Pose::noTarget);
    for (std::size_t i = 0; i < tracks.size(); ++i)
        if (!m_pose.IsBound(state.m_targets[i])) state.m_targets[i] = m_pose.Bind(GetObject(), tracks[i]);
}

bool ClipMixer::HearsEvents() const {
    // A marked ancestor silences the events too, so check the whole chain of parents.
    for (Ref<Object> object = GetObject(); object; object = object->Parent())
        if (object->MarkedToGo()) return false;
    return Active();
}

}
