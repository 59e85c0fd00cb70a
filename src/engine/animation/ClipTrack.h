#pragma once
#include "engine/animation/KeyedNumber.h"
#include "engine/base/Loader.h"

namespace engine {

// Changes one property of one object over time. Owned by a clip.
struct ClipTrack {
    enum class Property : std::uint8_t { Position, Rotation, Scale, Active, Field };
    // How the values of several clips are combined. Flags, enumerations, texts and references are Choices: they can't
    // be mixed, so the clip with the largest weight sets them.
    enum class Mixing : std::uint8_t { Numbers, Degrees, Choices };

    bool MovesTheSameAs(const ClipTrack& other) const;
    float EndTime() const;
    ClipTrack Mirrored() const; // swaps left and right: "LegLeft" becomes "LegRight"
    std::string ToText() const; // for example "Hips/LegLeft: rotation"

    std::string path;      // to the animated object; empty if that is the object that plays the clip
    bool optional = false; // if true, it is no mistake when the object is missing
    Property property = Property::Position;
    Mixing mixing = Mixing::Numbers;
    const Type* component = nullptr; // the component whose field is animated; null for a property of the object
    std::string_view field;
    std::array<KeyedNumber, 4> parts; // x, y, z, w or r, g, b, a; a part without keys is not animated
    std::array<bool, 4> relative{};   // for each of x, y, z, w: true if its keys are relative to the rest pose
    // Values that can't be blended, such as texts. The keys of the track store indices into this list.
    std::vector<Value> choices;
};

// Adds `track` to the list. If the list already has a track for the same property, replaces only those of its axes or
// colour channels that `track` animates.
void MergeTrack(std::vector<ClipTrack>& tracks, const ClipTrack& track);

// Options of a clip's tracks, for tracks that don't set their own.
struct TrackDefaults {
    Easing easing = Easing::Smooth;
    bool relative = false;
};
// Reads the tracks of a clip, written as { path: { property: { time: value } } }.
std::vector<ClipTrack> LoadTracks(const Authored& data, const TrackDefaults& defaults, Loader& loader);

}
