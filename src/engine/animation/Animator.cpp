/*
 * Chooses which clip ClipMixer plays, by a state machine read from the content files. Each frame,
 * Work() takes at most one transition, updates the progress of the current state and advances the
 * clips. A state's index in m_machine is also its index in States(), because AuthoredClips() lists
 * the states in the same order. Loading turns state names into such indexes and trigger names into
 * hashes, so the states must be read before the transitions.
 */
#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/text/Strings.h"
#include <algorithm>

namespace engine {

REGISTER_TYPE(Animator);
DOWNLOADABLE(Animator, SetTrigger, ResetTrigger);

namespace {

struct AuthoredTransition {
    std::string to;
    std::optional<float> blend;
    DESCRIBE(AuthoredTransition, void, to, blend)
};

}

TriggerId TriggerNamed(std::string_view name) { return TriggerId(StableHash(name)); }

void Animator::SetTriggerId(TriggerId trigger) {
    // A trigger is in the set at most once: setting it twice before it is used still causes only
    // one transition.
    if (Initialised() && std::ranges::count(m_triggers, trigger) > 0 && !IsSet(trigger)) m_set.push_back(trigger);
}

bool Animator::IsSet(TriggerId trigger) const { return std::ranges::count(m_set, trigger) > 0; }

std::string_view Animator::StateName() const { return Initialised() ? m_machine[m_current].name : std::string_view(); }

void Animator::OnEnable() {
    if (!HasStates()) return;
    // Triggers left over from the last activation could otherwise start a transition in the first
    // frame.
    m_set.clear();
    Enter(0, 0);
}

PooledList<ClipMixer::NamedClip> Animator::AuthoredClips() const {
    PooledList<NamedClip> clips;
    for (const State& state : m_machine) clips.push_back({state.name, state.clip.clip});
    return clips;
}

bool Animator::Work() {
    if (const Transition* due = DueTransition()) {
        ResetTriggerId(due->trigger);
        Enter(due->to, due->blend.value_or(m_blend));
    }
    const float seconds = (m_realTime ? Clock::UnscaledFrameTime() : Clock::FrameTime()) * m_speed;
    const ClipState& playing = *States()[m_current];
    // Progress is a fraction of the clip: for a clip of 2 seconds at speed 0.5, a frame of 0.1
    // seconds adds 0.1 * 0.5 / 2 = 0.025. The absolute speed makes a reversed clip count up too. A
    // state without a length ends in the first frame in which time passes.
    if (playing.Length() > 0) m_progress += double(seconds) * std::abs(playing.Speed()) / playing.Length();
    else if (seconds > 0) m_progress = 1;
    AdvanceClips(seconds);
    // Stay enlisted even when no clip is moving, because a trigger may still arrive. Don't use
    // members here: an event handler may have destroyed this animator during AdvanceClips().
    return true;
}

// Returns the transition to take in this frame, or null. Transitions whose trigger is set have priority over the
// transition at the end of the current clip.
const Animator::Transition* Animator::DueTransition() const {
    // The transitions from any state are searched first, so they win over the state's own when
    // both have a set trigger.
    const std::vector<Transition>& own = m_machine[m_current].transitions;
    for (const std::vector<Transition>* transitions : {&m_fromAny, &own})
        for (const Transition& transition : *transitions)
            if (IsSet(transition.trigger)) return &transition;
    if (m_progress < 1) return nullptr;
    const auto atEnd = std::ranges::find(own, TriggerId::None, &Transition::trigger);
    return atEnd == own.end() ? nullptr : &*atEnd;
}

void Animator::Enter(int index, float blend) {
    ClipState& state = *States()[index];
    const bool loops = state.GetClip() && state.GetClip()->GetWrap() == Wrap::Loop;
    // Don't fade in a clip that is already playing: its weight would drop to 0 first, and the pose would jump.
    if (state.Enabled()) blend = 0;
    state.Stop();
    // A clip that doesn't loop must hold its pose: with Wrap::Once it would be disabled at its
    // end, although the state lasts until a transition leaves it.
    state.SetWrap(loops ? Wrap::Loop : Wrap::Hold);
    state.SetSpeed(m_machine[index].speed);
    // A reversed clip has to start at its end.
    if (state.Speed() < 0) state.SetNormalisedTime(1);
    FadeOver(state, blend);
    m_current = index;
    m_progress = 0;
}

bool Animator::LoadKey(const Authored& item, Loader& loader) {
    if (item.name == "states") LoadStates(item, loader);
    else if (item.name == "any") LoadTriggered(m_fromAny, item, loader);
    // Don't let content set m_machine directly: the transitions between the states would not be updated.
    else if (item.name == "machine" || item.name == "m_machine") loader.Mistake(item, "write the key \"states\"");
    else return false;
    // SetTriggerId() ignores triggers that are missing from this list, so rebuild it whenever
    // transitions were read.
    ListTriggers();
    return true;
}

void Animator::LoadStates(const Authored& data, Loader& loader) {
    if (!data.IsMap()) loader.Mistake(data, "states are a map from names to { clip, speed, on, then }");
    // Remove these transitions: they lead to the old states, which are replaced below.
    m_fromAny.clear();
    m_machine.clear();
    // Add all names before reading the states' contents, so that a transition can lead to a state
    // further down.
    for (const Authored& item : data.items) m_machine.push_back({.name = item.name});
    for (std::size_t i = 0; i < m_machine.size(); ++i) LoadState(m_machine[i], data.items[i], loader);
}

void Animator::LoadState(State& state, const Authored& data, Loader& loader) {
    static constexpr std::string_view keys[] = {"clip", "speed", "on", "then"};
    if (!data.IsMap() && !data.IsEmpty()) return loader.Mistake(data, "a state is { clip, speed, on, then }");
    for (const Authored& item : data.items) {
        if (item.name == "clip") loader.Load(state.clip, item);
        else if (item.name == "speed") loader.Load(state.speed, item);
        else if (item.name == "on") LoadTriggered(state.transitions, item, loader);
        else if (item.name == "then") state.transitions.push_back(LoadTransition(item, loader));
        else loader.Unknown(item, "key", item.name, keys);
    }
}

void Animator::LoadTriggered(std::vector<Transition>& transitions, const Authored& data, Loader& loader) const {
    if (!HasStates()) return loader.Mistake(data, "the states must stand before the transitions");
    if (!data.IsMap() && !data.IsEmpty()) return loader.Mistake(data, "transitions are a map from triggers to states");
    // Replaces the triggered transitions but keeps the one from "then", so the keys "on" and
    // "then" can stand in either order.
    std::erase_if(transitions, [](const Transition& old) { return old.trigger != TriggerId::None; });
    for (const Authored& item : data.items) {
        transitions.push_back(LoadTransition(item, loader));
        transitions.back().trigger = TriggerNamed(item.name);
    }
}

// Reads a transition to a state, written as "Idle" or { to: Idle, blend: 0.2 }.
Animator::Transition Animator::LoadTransition(const Authored& data, Loader& loader) const {
    AuthoredTransition authored{.to = data.text};
    if (!data.IsText()) loader.Load(authored, data);
    std::vector<std::string_view> names;
    for (const State& state : m_machine) names.push_back(state.name);
    const auto found = std::ranges::find(names, authored.to);
    if (found == names.end()) loader.Unknown(data, "state", authored.to, names);
    // An unknown name falls back to state 0, which keeps the index valid. With the states Idle,
    // Walk and Run, "Run" gives 2.
    return {.to = found == names.end() ? 0 : int(found - names.begin()), .blend = authored.blend};
}

void Animator::ListTriggers() {
    m_triggers.clear();
    const auto add = [this](const std::vector<Transition>& transitions) {
        for (const Transition& each : transitions)
            if (each.trigger != TriggerId::None && std::ranges::count(m_triggers, each.trigger) == 0)
                m_triggers.push_back(each.trigger);
    };
    add(m_fromAny);
    for (const State& state : m_machine) add(state.transitions);
}

}
