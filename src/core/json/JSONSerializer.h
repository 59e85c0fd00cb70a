#pragma once
#include "core/json/JSONPopulator.h"

// Reads and writes JSON for servers, with enumerations as names and dates as texts. For the JSON in saved games, use
// JSONRecord.
namespace Quovell::JSONSerializer {

// For the text "null", succeeds with an empty tree.
Result<JSONTree<>> TryDecode(std::string_view json);
// Returns an empty tree if the text cannot be read, and logs nothing.
JSONTree<> Decode(std::string_view json);
JSONTree<> Decode(std::span<const std::uint8_t> asciiBytes);
JSONTree<JSONHashtable> DecodeObject(std::string_view json);

void LogDecodeFailure(std::string_view json);

// Fills `instance` by the rules of JSONPopulator. If the text cannot be read as a T, logs an error and returns false.
template <class T> bool Decode(T& instance, std::string_view json) {
    const bool filled = JSONPopulator::PopulateObject(instance, Decode(json).get());
    if (!filled) LogDecodeFailure(json);
    return filled;
}
template <class T>
    requires(!std::derived_from<T, IJsonObject>)
std::optional<T> Decode(std::string_view json) {
    T value{};
    if (!Decode(value, json)) return {};
    return value;
}
// Logs an error if the root of the tree is not a `Node`.
template <std::derived_from<IJsonObject> Node> JSONTree<Node> Decode(std::string_view json) {
    JSONTree<Node> tree = Decode(json).As<Node>();
    if (!tree) LogDecodeFailure(json);
    return tree;
}

// Accepts a JSON node or tree, text, number, bool, date, enumeration, list, map, or a class with DESCRIBE.
template <class T> std::string Encode(const T& value, EncodeOptions options = EncodeOptions::None) {
    JSONWriter writer(options);
    writer.SerializeValue(value);
    return writer.TakeText();
}

}

namespace JSONSerializer = Quovell::JSONSerializer;
