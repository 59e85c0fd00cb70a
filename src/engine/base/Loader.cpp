/*
 * Turns authored content, a tree of texts, lists and maps, into values of fields that a Shape
 * describes. Load chooses a way by the kind of shape, and records, lists and optionals call it
 * again for their parts until single values are parsed. Wrong content doesn't stop the work: the
 * mistake is noted with its place, loading goes on, and Outcome joins the notes into one failure.
 * Misspelt names are compared with the known ones to suggest a spelling.
 */
#include "engine/base/Loader.h"
#include "engine/maths/Maths.h"
#include "engine/text/Numbers.h"
#include <fmt/format.h>
#include <numeric>

namespace engine {

using Kind = Shape::Kind;

// The largest value of floating-point fields in the content files. Its square and its cube still fit into a float.
static constexpr double largestNumber = 1e9;

// A type's own load function comes first. For the same field it must call LoadPlainly, because
// Load would call it again without end.
void Loader::Load(void* field, const Shape& shape, const Authored& data) {
    if (shape.load) shape.load(field, data, *this);
    else LoadPlainly(field, shape, data);
}

void Loader::LoadPlainly(void* field, const Shape& shape, const Authored& data) {
    switch (shape.kind) {
    case Kind::Enumeration: return LoadEnumeration(field, shape, data);
    case Kind::Floats: return LoadFloats({static_cast<float*>(field), shape.keys.size()}, data);
    case Kind::Rotation: {
        Vector3 degrees;
        if (data.IsList()) Load(degrees, data);
        else Mistake(data, "a rotation is [x, y, z] in degrees");
        detail::As<Quaternion>(field) = FromEuler(degrees);
        return;
    }
    case Kind::Record: return LoadRecord(field, shape.record(), data);
    case Kind::List: return LoadList(field, shape, data);
    // The element is created before it is loaded, so the optional holds a value even if the data
    // is wrong.
    case Kind::Optional: shape.reset(field, 1); return Load(shape.at(field, 0), shape.element(), data);
    case Kind::Reference:
        if (data.IsEmpty()) shape.setTarget(field, nullptr);
        else if (data.IsText()) LoadReference(field, shape, data);
        else Mistake(data, "a reference is the name of an asset, or ./ and the path of an object");
        return;
    case Kind::Opaque: return Mistake(data, fmt::format("a field of type {} cannot be authored", shape.name));
    default: return LoadScalar(field, shape, data);
    }
}

// The former holder is put back, so that a load inside another one leaves the outer holder in
// place. The cast gives null for an object that is no KeyReader, and then its keys go straight to
// the fields.
void Loader::LoadFields(Tracked& object, const Authored& data) {
    const Ref<Tracked> former = std::exchange(m_holder, object);
    LoadRecord(DescribedPart(object), *object.DescribedType(), data, dynamic_cast<KeyReader*>(&object));
    m_holder = former;
}

void Loader::LoadRecord(void* object, const Type& type, const Authored& data, KeyReader* reader) {
    if (!data.IsMap() && !data.IsEmpty())
        return Mistake(data, fmt::format("write {{ field: value }} with fields of {}", type.name));
    for (const Authored& item : data.items) {
        if (reader && reader->LoadKey(item, *this)) continue;
        const BoundMember bound = type.FindMember(item.name, object);
        if (bound && bound.member->IsField()) {
            Load(bound.Field(), bound.member->shape(), item);
            continue;
        }
        // Suggestions follow the spelling of the content: for "sped", m_speed is offered as
        // "speed", but for "m_sped" as "m_speed".
        const bool prefixed = item.name.starts_with("m_");
        std::vector<std::string_view> known;
        type.ForEachField(object, [&](const Member& member, void*) {
            known.push_back(member.name.substr(!prefixed && member.name.starts_with("m_") ? 2 : 0));
        });
        Unknown(item, "field of " + type.name, item.name, known);
    }
}

void Loader::LoadList(void* field, const Shape& shape, const Authored& data) {
    if (!data.IsList() && !data.IsEmpty()) return Mistake(data, "write a list: [first, second]");
    // The size is set first, because the elements are loaded in place. If the container then holds
    // fewer elements than there are entries, none is loaded.
    shape.reset(field, data.items.size());
    if (shape.count(field) < data.items.size())
        return Mistake(data, fmt::format("at most {} entries fit", shape.count(field)));
    for (std::size_t i = 0; i < data.items.size(); ++i) Load(shape.at(field, i), shape.element(), data.items[i]);
}

// The parse here only tells a number from other text; Load then checks the range for each float.
// With three floats, 2 gives 2, 2, 2, while [1, 2] is refused.
void Loader::LoadFloats(std::span<float> floats, const Authored& data) {
    // A single number sets all floats, such as x, y and z of a vector.
    if (data.IsText() && ParseNumber<float>(data.text))
        for (float& part : floats) Load(part, data);
    else if (data.IsList() && data.items.size() == floats.size())
        for (std::size_t i = 0; i < floats.size(); ++i) Load(floats[i], data.items[i]);
    else Mistake(data, fmt::format("write a list of {} numbers", floats.size()));
}

void Loader::LoadEnumeration(void* field, const Shape& shape, const Authored& data) {
    if (!shape.enumeration) return LoadScalar(field, shape, data);
    const Enumeration& enumeration = shape.enumeration();
    const auto valueOf = [&](const Authored& item) {
        const std::optional<int> value = enumeration.Parse(item.text, Enumeration::Match::NameOrNumber);
        // Refuse numbers that no enumerator has, because code uses enumerators as indices of tables.
        if (value && enumeration.Has(*value)) return *value;
        if (enumeration.IsFlags() && item.text == "all") return -1;
        std::vector<std::string_view> known;
        for (const Enumeration::Member& member : enumeration.Members()) known.push_back(member.name);
        Unknown(item, fmt::format("member of {}", enumeration.Name()), item.text, known);
        // After a mistake the current value is returned, so a single unknown name leaves the field
        // as it was.
        return int(shape.ReadInteger(field));
    };
    int value = 0;
    if (enumeration.IsFlags() && data.IsList())
        for (const Authored& item : data.items) value |= valueOf(item);
    else value = valueOf(data);
    shape.WriteInteger(field, value);
}

void Loader::LoadScalar(void* field, const Shape& shape, const Authored& data) {
    if (!data.IsText() && !data.IsEmpty()) return Mistake(data, "write a single value, no list or map");
    // Writes `value` only on success, so a bad text leaves the old one.
    const auto parse = [&]<class T>(T& value, std::string_view right) {
        const std::optional<T> parsed = ParseNumber<T>(data.text);
        // The negated `<=` also refuses NaN, for which `<=` is false. Whole numbers and bools have
        // no such limit.
        const bool isTooLarge = std::floating_point<T> && parsed && !(std::abs(double(*parsed)) <= largestNumber);
        if (parsed && !isTooLarge) value = *parsed;
        else Mistake(data, fmt::format("\"{}\" is not {}", data.text, right));
    };
    switch (shape.kind) {
    case Kind::Text: detail::As<std::string>(field) = data.text; return;
    case Kind::Bool: return parse(detail::As<bool>(field), "true or false");
    case Kind::Float: return parse(detail::As<float>(field), "a number up to 1E9");
    case Kind::Double: return parse(detail::As<double>(field), "a number up to 1E9");
    default:
        // Starts from the current value, so that a text that can't be parsed writes the same value
        // back. A parsed number that is too large for the field's type, such as 300 for 8 bits, is
        // refused below.
        std::int64_t integer = shape.ReadInteger(field);
        parse(integer, "a whole number");
        if (shape.Fits(integer)) shape.WriteInteger(field, integer);
        else Mistake(data, fmt::format("{} does not fit into {}", integer, shape.name));
    }
}

void Loader::LoadReference(void*, const Shape&, const Authored& data) {
    Mistake(data, "nothing can be referred to from here");
}

void Loader::Mistake(const Authored& data, std::string_view text) {
    const auto ahead = [](const std::string& part) { return part.empty() ? part : part + ": "; };
    m_mistakes.push_back(fmt::format("{}{}{}", ahead(data.where), ahead(data.name), text));
}

void Loader::Unknown(const Authored& data, std::string_view what, std::string_view name,
                     std::span<const std::string_view> known) {
    constexpr std::size_t mostListed = 24;
    const std::string_view nearest = NearestName(name, known);
    std::string hint;
    if (!nearest.empty()) hint = fmt::format("; did you mean \"{}\"?", nearest);
    else if (!known.empty() && known.size() <= mostListed)
        hint = fmt::format("; there are: {}", fmt::join(known, ", "));
    Mistake(data, fmt::format("no {} \"{}\"{}", what, name, hint));
}

Result<> Loader::Outcome() const {
    if (m_mistakes.empty()) return {};
    return Failure(fmt::to_string(fmt::join(m_mistakes, "\n")));
}

// Returns how many letters must be added, removed or changed to turn `a` into `b`. Ignores upper and lower case.
static std::size_t EditDistance(std::string_view a, std::string_view b) {
    const auto lower = [](char letter) { return letter >= 'A' && letter <= 'Z' ? letter + ('a' - 'A') : letter; };
    // row[i] is the distance from the letters of `a` read so far to the first i letters of `b`.
    // Before the first letter, that takes i additions.
    std::vector<std::size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (const char letter : a) {
        std::size_t diagonal = row[0]++;
        for (std::size_t i = 1; i <= b.size(); ++i) {
            const std::size_t changed = diagonal + (lower(letter) != lower(b[i - 1]));
            // row[i] still belongs to the previous letter of `a`, row[i - 1] already to this one.
            // The exchange keeps the old row[i] as the diagonal of the next column.
            diagonal = std::exchange(row[i], std::min({changed, row[i] + 1, row[i - 1] + 1}));
        }
    }
    return row.back();
}

std::string_view NearestName(std::string_view name, std::span<const std::string_view> known) {
    constexpr std::size_t longestName = 200;
    if (name.size() > longestName) return {};
    std::string_view nearest;
    // The limit grows with the length: "sped" gets 4 / 3 + 2 = 3, so at most 2 changes count as
    // similar, and "speed" needs 1. Of equally near names the first wins, because the comparison
    // is strict.
    std::size_t least = name.size() / 3 + 2;
    for (const std::string_view candidate : known)
        if (const std::size_t distance = EditDistance(name, candidate); distance < least) {
            least = distance;
            nearest = candidate;
        }
    return nearest;
}

}
