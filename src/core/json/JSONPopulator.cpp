/*
 * Copies JSON nodes into fields that a Shape describes at run time. PopulateField chooses the way
 * by the kind of shape and node; for records and lists it reaches ReplaceField, which calls
 * PopulateField again for the members or elements. Types with a JSONFieldForm use its function
 * instead, and plain values end in GetBasicTypeFromJsonObject. MakePopulated creates the object
 * first and then fills it as a record.
 */
#include "core/json/JSONPopulator.h"
#include "core/json/JSONFieldForm.h"
#include "core/json/KeyedFloats.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

namespace Quovell::JSONPopulator {
namespace {

using JSONHelper::TryConvertToType;

// Leaves the field unchanged if the node can't be converted.
template <class T> bool Convert(void* field, const IJsonObject& node) {
    std::optional<T> value = TryConvertToType<T>(&node);
    if (value) *static_cast<T*>(field) = std::move(*value);
    return value.has_value();
}

bool WriteInteger(const Shape& shape, void* field, std::optional<std::int64_t> value) {
    if (value) shape.WriteInteger(field, *value);
    return value.has_value();
}

// Combines the values of names separated by commas, also if the enumeration is not declared as flags.
std::optional<int> ParseNames(const Enumeration& enumeration, std::string_view names) {
    // Stays empty until a name is found. Names with the values 1 and 4 give 5, but a single
    // unknown name discards the whole result.
    std::optional<int> all;
    for (const auto name : std::views::split(names, ',')) {
        const std::optional<int> value = enumeration.Parse(Trimmed(std::string_view(name)));
        if (!value) return {};
        all = all.value_or(0) | *value;
    }
    return all;
}

std::optional<int> ParseMember(const Shape& shape, const IJsonObject& node) {
    const std::optional<std::string_view> text = TryConvertToType<std::string_view>(&node);
    if (!text) return {};
    // A number is tried before the names, so a text such as "3" is taken as the value 3 without a
    // check that a member has it.
    std::optional<int> value = ParseNumber<int>(*text);
    if (!value && shape.enumeration) value = ParseNames(shape.enumeration(), *text);
    if (!value) QVOutput::LogError("{} has no member '{}'.", shape.name, *text);
    return value;
}

void ClearField(const Shape& shape, void* field) {
    if (shape.clear) shape.clear(field);
}

void ReplaceField(const Shape& shape, void* field, const IJsonObject* node) {
    // Uses Require, so that a type without a form throws here. The form also handles a null node.
    if (shape.kind == Shape::Kind::Opaque) return JSONFieldForm::Require(shape).replace(field, node);
    ClearField(shape, field); // a nested record must not keep the former values of missing keys
    // PopulateField gives an optional its value before it reads the content. If that fails, the
    // second call makes the optional empty again.
    if (node && !PopulateField(shape, field, *node)) ClearField(shape, field);
}

void PopulateRecord(const Type& type, void* record, const JSONHashtable& object) {
    type.ForEachField(record, [&](const Member& member, void* field) {
        // Get returns null both for a missing key and for a null value, so ContainsKey has to tell
        // them apart: a missing key leaves the member alone, a null resets it.
        if (object.ContainsKey(member.name)) ReplaceField(member.shape(), field, object.Get(member.name));
    });
}

// Fills a record by its member names, or a group of floats by their keys. A float whose key is
// missing keeps its value, because that value is passed to GetFloat as the default.
bool PopulateFromObject(const Shape& shape, void* field, const JSONHashtable& object) {
    using enum Shape::Kind;
    if (shape.kind == Record) PopulateRecord(shape.record(), field, object);
    else if (shape.kind != Floats && shape.kind != Rotation) return false;
    else
        ForEachKeyedFloat(shape, field,
                          [&](std::string_view key, float& value) { value = object.GetFloat(key, value); });
    return true;
}

bool PopulateFromArray(const Shape& shape, void* field, const JSONArray& array) {
    if (shape.kind != Shape::Kind::List) return false;
    shape.reset(field, array.Count());
    // Ignore elements that don't fit into an array of fixed size.
    const int count = std::min(array.Count(), int(shape.count(field)));
    // If the array has five elements but the field holds three after reset, only the first three
    // are read. An element that fails is cleared alone, and the others are still read.
    for (int i = 0; i < count; ++i) ReplaceField(shape.element(), shape.at(field, i), array[i]);
    return true;
}

}

bool PopulateField(const Shape& shape, void* field, const IJsonObject& node) {
    if (shape.kind == Shape::Kind::Optional) {
        shape.reset(field, 1);
        return PopulateField(shape.element(), shape.at(field, 0), node);
    }
    // The form is tried before the node's type is tested, because such a field can itself be read
    // from an object or array. The form reports no result, so this path returns true even if the
    // node did not fit.
    if (const JSONFieldForm* form = JSONFieldForm::Find(shape)) {
        form->replace(field, &node);
        return true;
    }
    if (const auto* object = dynamic_cast<const JSONHashtable*>(&node))
        return PopulateFromObject(shape, field, *object);
    if (const auto* array = dynamic_cast<const JSONArray*>(&node)) return PopulateFromArray(shape, field, *array);
    if (GetBasicTypeFromJsonObject(shape, field, node)) return true;
    QVOutput::LogError("Couldn't read JSON");
    return false;
}

// An integer node also fits a Float or Double, but a node with a fraction does not fit an Integer.
bool GetBasicTypeFromJsonObject(const Shape& shape, void* field, const IJsonObject& node) {
    using enum Shape::Kind;
    switch (shape.kind) {
    case Bool: return Convert<bool>(field, node);
    case Float: return Convert<float>(field, node);
    case Double: return Convert<double>(field, node);
    case Text: return Convert<std::string>(field, node);
    case Integer: return WriteInteger(shape, field, TryConvertToType<std::int64_t>(&node));
    case Enumeration: return WriteInteger(shape, field, ParseMember(shape, node));
    default: return false;
    }
}

bool Fill(DateTime& date, const IJsonObject& node) {
    const std::optional<DateTime> read =
        ParseDate(JSONHelper::ConvertToType<std::string>(&node, ""), DateForms::roundTrip);
    if (read) date = *read;
    else QVOutput::LogError("Couldn't read JSON");
    return read.has_value();
}

const Type* GetTypeFromName(std::string_view name, const Type& base) {
    const std::vector<const Type*> subclasses = base.Subclasses();
    const auto found = std::ranges::find(subclasses, name, &Type::ShortName);
    return found == subclasses.end() ? nullptr : *found;
}

std::unique_ptr<Tracked> MakePopulated(const Type& base, const IJsonObject& node) {
    const auto* object = dynamic_cast<const JSONHashtable*>(&node);
    if (!object) return nullptr;
    const Type* const named = GetTypeFromName(object->GetString("typeOf"), base);
    // A missing or unknown name falls back to `base` without a message.
    const Type& type = named ? *named : base;
    if (!type.make) return nullptr;
    std::unique_ptr<Tracked> made(type.make());
    // Members without a key in the object keep the values that make() gave them.
    PopulateRecord(type, DescribedPart(*made), *object);
    return made;
}

}
