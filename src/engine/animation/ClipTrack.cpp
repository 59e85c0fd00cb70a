/*
 * Reads a clip's tracks from authored data and compares, merges and mirrors them. LoadTracks walks
 * from object paths to property lines and gives each line to a new TrackReader. The reader first
 * finds the property's shape and its way of mixing, since these decide how the values are loaded,
 * and then turns the values into keys. Problems are reported to the loader, and a line that causes
 * one yields no track. MergeTrack joins lines about the same property, so that "position.x" and
 * "position.y" end up in one track.
 */
#include "engine/animation/ClipTrack.h"
#include "engine/scene/Component.h"
#include "engine/text/Strings.h"
#include <algorithm>
#include <fmt/format.h>

namespace engine {
namespace {

using Property = ClipTrack::Property;
using Mixing = ClipTrack::Mixing;

// Names of the properties, in the order of the enumeration Property.
constexpr std::string_view ownProperties[] = {"position", "rotation", "scale", "active"};

// Reads a single line. Read moves m_track out and the line's own options overwrite m_options, so a
// reader can't be used for a second line.
class TrackReader {
public:
    TrackReader(std::string_view path, const TrackDefaults& defaults, Loader& loader)
        : m_options(defaults), m_loader(loader) {
        // The question mark goes first, so that "./Hips?" becomes the optional path "Hips", and
        // ".?" becomes an optional track of the playing object itself.
        m_track.optional = path.ends_with('?');
        if (m_track.optional) path.remove_suffix(1);
        if (path.starts_with("./")) path.remove_prefix(2);
        if (path != ".") m_track.path = path;
    }

    std::optional<ClipTrack> Read(const Authored& line) {
        const std::size_t mistakes = m_loader.Mistakes().size();
        if (!ReadProperty(line)) return {};
        if (line.IsMap()) ReadKeys(line);
        else ReadValue({}, line);
        // ReadKeys and ReadValue return no result. A grown number of mistakes is the sign that one
        // of them failed.
        if (m_loader.Mistakes().size() > mistakes) return {};
        // Must follow ReadKeys, which may have changed the option.
        m_track.relative.fill(m_options.relative);
        return std::move(m_track);
    }

private:
    bool ReadProperty(const Authored& line) {
        std::string_view name = line.name;
        char part = 0;
        // Splits off a part: "position.x" becomes "position" and 'x'. The size test leaves at
        // least one character for the name.
        if (name.size() > 2 && name[name.size() - 2] == '.') {
            part = name.back();
            name.remove_suffix(2);
        }
        if (const auto own = std::ranges::find(ownProperties, name); own != std::end(ownProperties)) {
            m_track.property = Property(own - ownProperties);
            m_shape = m_track.property == Property::Active     ? &ShapeOf<bool>()
                      : m_track.property == Property::Rotation ? &ShapeOf<Quaternion>()
                                                               : &ShapeOf<Vector3>();
        } else if (!ReadField(name, line)) {
            return false;
        }
        // ReadPart depends on the mixing, so ChooseMixing has to run first.
        return ChooseMixing(line) && (!part || ReadPart(part, line));
    }

    bool ReadField(std::string_view name, const Authored& line) {
        const std::size_t point = name.rfind('.');
        const Type* type = point == name.npos ? nullptr : Type::Find(name.substr(0, point));
        if (!type || !type->IsA(Component::s_type))
            return Refuse(line, "is neither position, rotation, scale, active nor Component.field");
        if (!m_loader.MayUse(*type, line)) return false;
        const Member* member = type->FindMember(name.substr(point + 1), nullptr).member;
        if (!member || !member->IsField()) return Refuse(line, "names no field of that component");
        m_track.property = Property::Field;
        m_track.component = type;
        // Takes the view from the member and not from `name`, which is a view of the authored
        // line.
        m_track.field = member->name;
        m_shape = &member->shape();
        return true;
    }

    bool ChooseMixing(const Authored& line) {
        using enum Shape::Kind;
        switch (m_shape->kind) {
        case Integer:
        case Float:
        case Double:
        case Floats: m_track.mixing = Mixing::Numbers; return true;
        case Rotation: m_track.mixing = Mixing::Degrees; return true;
        case Bool:
        case Text:
        case Enumeration:
        case Reference: m_track.mixing = Mixing::Choices; return true;
        default: return Refuse(line, "is of a kind that clips cannot move");
        }
    }

    bool ReadPart(char part, const Authored& line) {
        // The position of the letter is the index into ClipTrack::parts, so 'z' of a rotation
        // gives 2. Rotations use "xyz" because they are keyed as three angles and not as the
        // components of a quaternion. After a failed search m_part holds npos, but the refusal
        // ends the reading before it is used as an index.
        m_part = (m_track.mixing == Mixing::Degrees ? "xyz" : m_shape->keys).find(part);
        return *m_part != std::string_view::npos || Refuse(line, "has no such part");
    }

    void ReadKeys(const Authored& line) {
        float delay = 0;
        std::vector<const Authored*> keys;
        for (const Authored& item : line.items) {
            if (item.name == "ease") m_loader.Load(m_options.easing, item);
            else if (item.name == "relative") m_loader.Load(m_options.relative, item);
            else if (item.name == "delay") m_loader.Load(delay, item);
            else keys.push_back(&item);
        }
        if (keys.empty()) Refuse(line, "has no keys");
        // Keys are read after all options, so "ease" also applies to keys that are written above
        // it.
        for (const Authored* key : keys) ReadValue(LoadKeyTime(*key, m_options.easing, m_loader), *key);
        for (KeyedNumber& part : m_track.parts) part.delay = delay;
    }

    void ReadValue(KeyedNumber::Key key, const Authored& data) {
        if (m_track.mixing == Mixing::Choices) {
            // The key stores the index that the choice is about to get, so this line must come
            // before push_back. Step keeps the curve on whole indices: a blend from index 0 to
            // index 2 would pass through 1, which is a different choice.
            m_track.parts[0].Add({key.time, float(m_track.choices.size()), Easing::Step});
            m_track.choices.push_back(ReadChoice(data));
            return;
        }
        const std::vector<float> numbers = ReadNumbers(data);
        // With a part, ReadNumbers returns one number, which goes to that part: "position.y" fills
        // parts[1]. Without one, x, y and z go to parts 0, 1 and 2.
        for (std::size_t i = 0; i < numbers.size(); ++i)
            m_track.parts[m_part.value_or(i)].Add({key.time, numbers[i], key.easing});
    }

    std::vector<float> ReadNumbers(const Authored& data) {
        const Shape& shape = m_track.mixing == Mixing::Degrees ? ShapeOf<Vector3>() : *m_shape;
        if (m_part || shape.kind != Shape::Kind::Floats) return {Read<float>(data)};
        std::vector<float> numbers(shape.keys.size());
        m_loader.Load(numbers.data(), shape, data);
        return numbers;
    }

    Value ReadChoice(const Authored& data) {
        if (m_shape->kind == Shape::Kind::Bool) return Read<bool>(data);
        if (m_shape->kind == Shape::Kind::Text) return Read<std::string>(data);
        if (m_shape->kind == Shape::Kind::Reference) return Read<Ref<Asset>>(data);
        // Only enumerations get here, since ChooseMixing gives Choices to no other kind than these
        // four.
        std::int64_t room = 0; // buffer for an enumeration value of any size
        m_loader.Load(&room, *m_shape, data);
        Value member;
        member.Read(&room, *m_shape);
        return member;
    }

    template <class T> T Read(const Authored& data) {
        T value{};
        m_loader.Load(value, data);
        return value;
    }

    bool Refuse(const Authored& line, std::string_view why) {
        m_loader.Mistake(line, fmt::format("\"{}\" {}", line.name, why));
        return false;
    }

    ClipTrack m_track;
    TrackDefaults m_options;
    Loader& m_loader;
    const Shape* m_shape = nullptr;
    std::optional<std::size_t> m_part;
};

std::string WithSidesSwapped(std::string_view path) {
    // The line break is a placeholder. "LegLeft/HandRight" becomes "Leg\n/HandRight", then
    // "Leg\n/HandLeft", then "LegRight/HandLeft". Without it, the second step would also turn the
    // new "Right" back into "Left".
    return ReplaceAll(ReplaceAll(ReplaceAll(path, "Left", "\n"), "Right", "Left"), "\n", "Right");
}

}

bool ClipTrack::MovesTheSameAs(const ClipTrack& other) const {
    return path == other.path && property == other.property && component == other.component && field == other.field;
}

float ClipTrack::EndTime() const {
    float end = 0;
    // Add keeps the keys sorted, so the last one is the latest. With a key at 0.5 and a delay of
    // 0.2, the part ends at 0.7. A track without keys ends at 0.
    for (const KeyedNumber& part : parts)
        if (!part.Empty()) end = std::max(end, part.keys.back().time + part.delay);
    return end;
}

ClipTrack ClipTrack::Mirrored() const {
    ClipTrack mirrored = *this;
    mirrored.path = WithSidesSwapped(path);
    // Mirrors at the plane x = 0: position (2, 1, 0) becomes (-2, 1, 0), and rotation (10, 20, 30)
    // becomes (10, -20, -30). Scales, flags and fields keep their values.
    if (property == Property::Position) mirrored.parts[0].Multiply(1, -1);
    if (property == Property::Rotation)
        for (const int axis : {1, 2}) mirrored.parts[axis].Multiply(1, -1);
    return mirrored;
}

std::string ClipTrack::ToText() const {
    // ownProperties has no entry for Property::Field, so a track with that property needs a
    // component.
    const std::string what =
        component ? fmt::format("{}.{}", component->name, field) : std::string(ownProperties[int(property)]);
    return fmt::format("{}: {}", path.empty() ? "." : path, what);
}

void MergeTrack(std::vector<ClipTrack>& tracks, const ClipTrack& track) {
    const auto same = std::ranges::find_if(tracks, [&](const ClipTrack& old) { return old.MovesTheSameAs(track); });
    if (same == tracks.end()) return tracks.push_back(track);
    for (std::size_t i = 0; i < track.parts.size(); ++i) {
        if (track.parts[i].Empty()) continue;
        same->parts[i] = track.parts[i];
        same->relative[i] = track.relative[i];
    }
    // The keys in parts[0] are indices into this list, so both must come from the same track.
    same->choices = track.choices;
}

std::vector<ClipTrack> LoadTracks(const Authored& data, const TrackDefaults& defaults, Loader& loader) {
    std::vector<ClipTrack> tracks;
    if (!data.IsMap() && !data.IsEmpty()) loader.Mistake(data, "tracks are a map from paths to properties");
    for (const Authored& object : data.items) {
        if (!object.IsMap()) loader.Mistake(object, "an object's tracks are a map from properties to keys");
        for (const Authored& line : object.items)
            if (const auto track = TrackReader(object.name, defaults, loader).Read(line)) MergeTrack(tracks, *track);
    }
    return tracks;
}

}
