#pragma once
#include "core/json/JSONWriter.h"

// Copies the data of a JSON tree into typed values. The tree must have the form in which JSONWriter writes these
// values.
namespace Quovell::JSONPopulator {

// Returns false if the node is null or has the wrong type. A list or map keeps its earlier elements, and gets the new
// ones in addition.
template <class T> bool PopulateObject(T& value, const IJsonObject* node);

bool PopulateField(const Shape& shape, void* field, const IJsonObject& node);
// Reads a bool, number, text or enumeration. Returns false if `field` has a different type, such as a struct, or if
// `node` can't be converted.
bool GetBasicTypeFromJsonObject(const Shape& shape, void* field, const IJsonObject& node);
// Returns the subclass of `base` with this name (without the namespace), or null.
const Type* GetTypeFromName(std::string_view name, const Type& base);
// Creates an object of `base`, or of the subclass that the node names. Returns null if the node is not a JSON object.
std::unique_ptr<Tracked> MakePopulated(const Type& base, const IJsonObject& node);

template <class T> T Populated(const IJsonObject* node) {
    T value{};
    PopulateObject(value, node);
    return value;
}

// Converts the objects and arrays in a JSON object to type T. All other values, such as numbers and texts, become empty
// optionals.
template <class T> OrderedMap<std::string, std::optional<T>> JsonToDictionary(const JSONHashtable& object) {
    OrderedMap<std::string, std::optional<T>> map;
    for (const auto& [key, node] : object)
        map[key] = Populated<std::optional<T>>(object.GetObject(key) || object.GetArray(key) ? node.get() : nullptr);
    return map;
}

template <class T> bool Fill(T& value, const IJsonObject& node) { return PopulateField(ShapeOf<T>(), &value, node); }

inline bool Fill(std::string& text, const IJsonObject& node) {
    return PopulateField(ShapeOf<std::string>(), &text, node);
}
bool Fill(DateTime& date, const IJsonObject& node);

template <class Node> bool Fill(JSONTree<Node>& tree, const IJsonObject& node) {
    const auto* fitting = dynamic_cast<const Node*>(&node);
    if (fitting) tree = JSONTree<Node>::CloneOf(fitting);
    return fitting;
}

template <class T> bool Fill(std::optional<T>& optional, const IJsonObject& node) {
    T value{};
    if (!PopulateObject(value, &node)) return false;
    optional = std::move(value);
    return true;
}

template <std::derived_from<Tracked> T> bool Fill(std::shared_ptr<T>& pointer, const IJsonObject& node) {
    std::shared_ptr<Tracked> made = MakePopulated(TypeOf<T>(), node);
    if (made) pointer = std::dynamic_pointer_cast<T>(made);
    return bool(made);
}

template <class T> bool Fill(std::vector<T>& list, const IJsonObject& node) {
    const auto* array = dynamic_cast<const JSONArray*>(&node);
    if (!array) return false;
    for (const JSONTree<>& element : *array) list.push_back(Populated<T>(element.get()));
    return true;
}

template <JSONMapLike Map> bool Fill(Map& map, const IJsonObject& node) {
    const auto* dictionary = dynamic_cast<const JSONDictionary*>(&node);
    if (!dictionary) return false;
    for (const auto& [keyNode, valueNode] : *dictionary) {
        if (JSONDictionary::IsMarker(*keyNode, valueNode.get())) continue;
        typename Map::key_type key{};
        if (GetBasicTypeFromJsonObject(ShapeOf<decltype(key)>(), &key, *keyNode))
            map[key] = Populated<typename Map::mapped_type>(valueNode.get());
    }
    return true;
}

template <class T> bool PopulateObject(T& value, const IJsonObject* node) { return node && Fill(value, *node); }

}
