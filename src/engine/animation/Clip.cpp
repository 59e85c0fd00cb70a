#include "engine/animation/Clip.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include <algorithm>

namespace engine {

REGISTER_TYPE(Clip);
DOWNLOADABLE(Clip);

namespace {

constexpr int mostBases = 16; // the longest allowed chain of base clips; a longer one must be a cycle

Value LoadArgument(const Authored& data, Loader& loader) {
    if (data.IsText())
        return data.text == "true" || data.text == "false" ? Value(data.text == "true") : Value(data.text);
    Ref<Tracked> asset;
    if (const Authored* name = data.Find("asset")) loader.Load(asset, *name);
    else loader.Mistake(data, "an argument is a number, a flag, a text or { asset: name }");
    return asset;
}

// Adds the function calls that a clip makes at `time`. In the content files, a call is written as Action_Show or, with
// an argument, as { Action_Show: 3 }. A list contains several calls.
void LoadCalls(std::vector<ClipEvent>& events, float time, const Authored& data, Loader& loader) {
    if (data.IsText()) {
        if (loader.MayCall(data.text, data)) events.push_back({time, data.text});
        return;
    }
    for (const Authored& item : data.items) {
        if (data.IsList()) LoadCalls(events, time, item, loader);
        else if (loader.MayCall(item.name, item)) events.push_back({time, item.name, LoadArgument(item, loader)});
    }
}

}

void ClipEvent::SendTo(Object& object) const {
    object.SendValues(operation, {&argument, argument.IsNone() ? 0uz : 1uz});
}

bool Clip::LoadKey(const Authored& item, Loader& loader) {
    m_whole.reset();
    if (item.name == "tracks") {
        m_own.tracks = LoadTracks(item, m_defaults, loader);
    } else if (item.name == "events") {
        m_own.events.clear();
        if (!item.IsMap() && !item.IsEmpty()) loader.Mistake(item, "events are a map from times to calls");
        for (const Authored& calls : item.items)
            LoadCalls(m_own.events, LoadKeyTime(calls, Easing::Step, loader).time, calls, loader);
    } else if (item.name == "ease" || item.name == "relative") {
        if (!m_own.tracks.empty()) loader.Mistake(item, fmt::format("\"{}\" must stand before the tracks", item.name));
        if (item.name == "ease") loader.Load(m_defaults.easing, item);
        else loader.Load(m_defaults.relative, item);
    } else {
        return false;
    }
    return true;
}

const Clip::Content& Clip::Assemble() const {
    Content& whole = m_whole.emplace(Unfinished(0));
    for (ClipTrack& track : whole.tracks)
        for (KeyedNumber& part : track.parts) part.Finish(whole.wrap == Wrap::Loop ? whole.length : 0);
    std::ranges::stable_sort(whole.events, {}, &ClipEvent::time);
    return whole;
}

// Merges this clip with its base clips. The result still needs KeyedNumber::Finish() on all its tracks.
Clip::Content Clip::Unfinished(int depth) const {
    Content content = Inherited(depth);
    content.wrap = m_wrap.value_or(content.wrap);
    for (const ClipTrack& track : m_own.tracks) {
        MergeTrack(content.tracks, track);
        if (!m_base) content.length = std::max(content.length, track.EndTime());
    }
    for (const ClipEvent& event : m_own.events) {
        content.events.push_back(event);
        if (!m_base) content.length = std::max(content.length, event.time);
    }
    if (m_length > 0) content.length = m_length;
    if (m_otherSide) AddOtherSide(content);
    return content;
}

Clip::Content Clip::Inherited(int depth) const {
    if (!m_base) return {};
    if (depth == mostBases) {
        LogError("The clip \"{}\" builds on itself", Name());
        return {};
    }
    Content content = m_base->Unfinished(depth + 1);
    const float stretch = m_length > 0 && content.length > 0 ? m_length / content.length : 1;
    for (ClipTrack& track : content.tracks) {
        if (m_mirror) track = track.Mirrored();
        for (KeyedNumber& part : track.parts) part.Multiply(stretch, 1);
    }
    // Stretch the times of the base clip's events to the length of this clip.
    for (ClipEvent& event : content.events)
        // Keep an event at the end exactly at the end: a rounding error could put it later, where it is never called.
        event.time = event.time == content.length && m_length > 0 ? m_length : event.time * stretch;
    return content;
}

void Clip::AddOtherSide(Content& content) const {
    for (const ClipTrack& track : m_own.tracks) {
        ClipTrack other = track.Mirrored();
        if (std::ranges::any_of(m_own.tracks, [&](const ClipTrack& own) { return own.MovesTheSameAs(other); }))
            continue;
        for (KeyedNumber& part : other.parts) part.delay += *m_otherSide * content.length;
        MergeTrack(content.tracks, other);
    }
}

void LoadAuthored(ClipSource& source, const Authored& data, Loader& loader) {
    source = {};
    if (!data.IsMap()) return loader.Load(source.clip, data);
    Clip& clip = static_cast<Clip&>(Asset::MakeUnfinished(Clip::s_type, data.name));
    source.clip = clip;
    source.ownership.reset(&clip, [owned = source.clip](void*) {
        if (owned) owned->Destroy();
    });
    loader.LoadFields(clip, data);
    clip.Finish();
}

}
