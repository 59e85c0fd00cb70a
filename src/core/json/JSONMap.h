#pragma once
#include "core/collections/OrderedMap.h"
#include "core/json/JSONArray.h"

namespace Quovell {

class JSONHashtable;

// Common base class of JSONHashtable and JSONDictionary. Entries keep the order in which their keys were added. A value
// may be null.
template <class Node, class StoredKey> class JSONMap : public JSONObjectPooled<Node> {
public:
    using Entries = OrderedMap<StoredKey, JSONTree<>>;
    using Key = Entries::KeyView;

    static JSONTree<Node> Create() { return Node::Spawn(); }

    int Count() const { return int(m_container.size()); }
    bool ContainsKey(Key key) const { return m_container.contains(key); }
    auto Keys() const { return std::views::keys(m_container); }
    auto begin() const { return m_container.begin(); }
    auto end() const { return m_container.end(); }

    // Returns null if the key is absent.
    IJsonObject* Get(Key key) const {
        const auto entry = m_container.find(key);
        return entry == end() ? nullptr : entry->second.get();
    }
    // Returns null if the key is absent, or if its node is of another type.
    JSONArray* GetArray(Key key) const { return dynamic_cast<JSONArray*>(Get(key)); }
    JSONHashtable* GetObject(Key key) const;

    // Returns nothing if the key is absent, or if JSONHelper::TryConvertToType cannot convert its node.
    template <class T> std::optional<T> TryGet(Key key) const { return JSONHelper::TryConvertToType<T>(Get(key)); }
    std::optional<bool> TryGetBool(Key key) const { return TryGet<bool>(key); }
    std::optional<int> TryGetInt(Key key) const { return TryGet<int>(key); }
    std::optional<std::int64_t> TryGetLong(Key key) const { return TryGet<std::int64_t>(key); }
    std::optional<float> TryGetFloat(Key key) const { return TryGet<float>(key); }
    std::optional<double> TryGetDouble(Key key) const { return TryGet<double>(key); }
    std::optional<std::string> TryGetString(Key key) const { return TryGet<std::string>(key); }

    bool GetBool(Key key, bool defaultIfFail = false) const { return TryGetBool(key).value_or(defaultIfFail); }
    int GetInt(Key key, int defaultIfFail = 0) const { return TryGetInt(key).value_or(defaultIfFail); }
    std::int64_t GetLong(Key key, std::int64_t defaultIfFail = 0) const {
        return TryGetLong(key).value_or(defaultIfFail);
    }
    float GetFloat(Key key, float defaultIfFail = 0) const { return TryGetFloat(key).value_or(defaultIfFail); }
    double GetDouble(Key key, double defaultIfFail = 0) const { return TryGetDouble(key).value_or(defaultIfFail); }
    std::string GetString(Key key, std::string_view defaultIfFail = {}) const {
        return std::string(TryGet<std::string_view>(key).value_or(defaultIfFail));
    }

    // Throws if the key already exists.
    void Add(Key key, JSONTree<> node) {
        if (!m_container.try_emplace(key, std::move(node)).second)
            throw std::invalid_argument("The JSON object has this key already.");
    }
    // Sets a bool, number or text. Throws if the key already has a node of another type.
    template <JSONHelper::Scalar T> void Add(Key key, const T& value) {
        using Kind = JSONHelper::NodeFor<T>;
        IJsonObject* const present = Get(key);
        if (!present) Add(key, Kind::Create(value));
        else if (auto* same = dynamic_cast<Kind*>(present)) same->SetValue(value);
        else throw std::invalid_argument("The JSON object has a node of another kind under this key.");
    }
    // Sets an array. Replaces any node that the key already has.
    template <JSONScalarList List> void Add(Key key, const List& items) {
        if (Get(key)) m_container[key] = JSONArray::Create(items);
        else Add(key, JSONArray::Create(items));
    }

protected:
    friend class JSONReader;
    Entries m_container;
};

}
