#pragma once
#include "engine/animation/KeyedNumber.h"
#include "engine/base/Loader.h"

namespace engine {

// What a clip does to one property of one object. Its clip owns it.
struct ClipTrack {
    enum class Property : std::uint8_t { Position, Rotation, Scale, Active, Field };
    // Flags, names, texts and references cannot be mixed: their one part counts through `choices`.
    enum class Mixing : std::uint8_t { Numbers, Degrees, Choices };

    bool MovesTheSameAs(const ClipTrack& other) const;
    float EndTime() const;
    ClipTrack Mirrored() const; // left for right, in its path too
    std::string ToText() const; // "Hips/LegLeft: rotation"

    std::string path;      // empty for the clip player's own object
    bool optional = false; // the object may be missing
    Property property = Property::Position;
    Mixing mixing = Mixing::Numbers;
    const Type* component = nullptr; // of a field
    std::string_view field;
    std::array<KeyedNumber, 4> parts; // x, y, z, w or r, g, b, a; empty ones are left alone
    std::array<bool, 4> relative{};   // to the rest pose
    std::vector<Value> choices;
};

// Adds a track, or puts its parts in the place of the same parts of one that is there.
void MergeTrack(std::vector<ClipTrack>& tracks, const ClipTrack& track);

// What holds for all tracks of a clip that do not say otherwise.
struct TrackDefaults {
    Easing easing = Easing::Smooth;
    bool relative = false;
};
// Reads { path: { property: { time: value } } }.
std::vector<ClipTrack> LoadTracks(const Authored& data, const TrackDefaults& defaults, Loader& loader);

}
