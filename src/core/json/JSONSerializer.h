#pragma once
#include "core/json/JSONPopulator.h"

// JSON as servers speak it: the one header for reading and writing it. Records in saves go through JSONRecord.
namespace Quovell::JSONSerializer {

// The text "null" succeeds, with no node.
Result<JSONTree<>> TryDecode(std::string_view json);
// These three give none for a text that cannot be read, and log nothing.
JSONTree<> Decode(std::string_view json);
JSONTree<> Decode(std::span<const std::uint8_t> asciiBytes);
JSONTree<JSONHashtable> DecodeObject(std::string_view json);

void LogDecodeFailure(std::string_view json);

// Fills the instance by the rules of JSONPopulator. A text that cannot be read as such a value is logged.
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
// The decoded tree itself; logged if it is of another kind.
template <std::derived_from<IJsonObject> Node> JSONTree<Node> Decode(std::string_view json) {
    JSONTree<Node> tree = Decode(json).As<Node>();
    if (!tree) LogDecodeFailure(json);
    return tree;
}

// A node, tree, text, number, flag, date, enumeration, list, map or described record.
template <class T> std::string Encode(const T& value, EncodeOptions options = EncodeOptions::None) {
    JSONWriter writer(options);
    writer.SerializeValue(value);
    return writer.TakeText();
}

}

namespace JSONSerializer = Quovell::JSONSerializer;
