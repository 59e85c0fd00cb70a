#pragma once
#include "core/json/JSONHelper.h"
#include <ranges>
#include <vector>

namespace Quovell {

// A concept for lists of bools, numbers or texts.
template <class T>
concept JSONScalarList =
    std::ranges::range<T> && !JSONHelper::Scalar<T> && JSONHelper::Scalar<std::ranges::range_value_t<T>>;

// A node with a list of child nodes. An element may be null.
class JSONArray final : public JSONObjectPooled<JSONArray> {
public:
    static constexpr int poolSize = 200;

    static JSONTree<JSONArray> Create() { return Spawn(); }
    template <JSONScalarList List> static JSONTree<JSONArray> Create(const List& items) {
        JSONTree<JSONArray> array = Spawn();
        for (const auto& item : items) array->Add(JSONHelper::NodeFor<std::ranges::range_value_t<List>>::Create(item));
        return array;
    }

    int Count() const { return int(m_value.size()); }
    // operator[] and Set throw if the index is out of range.
    IJsonObject* operator[](int index) const { return m_value.at(index).get(); }
    void Set(int index, JSONTree<> element) { m_value.at(index) = std::move(element); }
    void Add(JSONTree<> element) { m_value.push_back(std::move(element)); }
    auto begin() const { return m_value.begin(); }
    auto end() const { return m_value.end(); }

    // Returns nothing if the index is out of range, or if the element cannot be converted to a T.
    template <class T> std::optional<T> TryGetFromIndex(int index) const {
        return JSONHelper::TryConvertToType<T>(index >= 0 && index < Count() ? (*this)[index] : nullptr);
    }
    std::optional<bool> TryGetBoolFromIndex(int index) const { return TryGetFromIndex<bool>(index); }
    std::optional<int> TryGetIntFromIndex(int index) const { return TryGetFromIndex<int>(index); }
    std::optional<std::int64_t> TryGetLongFromIndex(int index) const { return TryGetFromIndex<std::int64_t>(index); }
    std::optional<float> TryGetFloatFromIndex(int index) const { return TryGetFromIndex<float>(index); }
    std::optional<double> TryGetDoubleFromIndex(int index) const { return TryGetFromIndex<double>(index); }
    std::optional<std::string> TryGetStringFromIndex(int index) const { return TryGetFromIndex<std::string>(index); }

    void Encode(std::string& json) const override;
    JSONTree<> Clone() const override;

private:
    void Reset() override;

    std::vector<JSONTree<>> m_value;
};

}

using Quovell::JSONArray;
