#pragma once
#include "core/json/JSONWriter.h"

// Fills typed values from a tree that JSONWriter's text was read into. A flag, number, text or enumeration that does
// not convert is logged. Nothing that is filled keeps a node of the tree: a JSONTree gets a clone.
namespace Quovell::JSONPopulator {

// False, with the value as it was, for none and for a node that does not fit. A record keeps the fields that the node
// does not name; a list or map keeps what it had. A shared_ptr to a registered class gets the subclass that the key
// "typeOf" names.
template <class T> bool PopulateObject(T& value, const IJsonObject* node);

bool PopulateField(const Shape& shape, void* field, const IJsonObject& node);
// Flags, numbers, texts and enumerations alone; only a wrong name of an enumeration's member is logged.
bool GetBasicTypeFromJsonObject(const Shape& shape, void* field, const IJsonObject& node);
// The class below `base` with this short name, or none.
const Type* GetTypeFromName(std::string_view name, const Type& base);
// A new object of `base` or of the subclass that the node names; none for a node that is no object.
std::unique_ptr<Tracked> MakePopulated(const Type& base, const IJsonObject& node);

template <class T> T Populated(const IJsonObject* node) {
    T value{};
    PopulateObject(value, node);
    return value;
}

// An object's objects and arrays as Ts, by their keys. Any other member gives none.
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
        typename Map::key_type key{};
        if (GetBasicTypeFromJsonObject(ShapeOf<decltype(key)>(), &key, *keyNode))
            map[key] = Populated<typename Map::mapped_type>(valueNode.get());
    }
    return true;
}

template <class T> bool PopulateObject(T& value, const IJsonObject* node) { return node && Fill(value, *node); }

}
