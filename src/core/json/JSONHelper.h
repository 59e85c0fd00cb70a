#pragma once
#include "core/json/JSONScalar.h"
#include "core/json/JSONString.h"

// Converts between nodes and plain values.
namespace Quovell::JSONHelper {

template <class T>
concept Scalar = std::is_arithmetic_v<T> || std::convertible_to<const T&, std::optional<std::string_view>>;

// The JSON node class for values of type T, such as JSONBool for bool.
template <Scalar T>
using NodeFor = std::conditional_t<
    std::same_as<T, bool>, JSONBool,
    std::conditional_t<std::integral<T>, JSONLong, std::conditional_t<std::floating_point<T>, JSONDouble, JSONString>>>;

// Returns the value of the node, or nothing if the node has the wrong type. An integer that is too large for T loses
// its upper bits.
template <Scalar T> std::optional<T> TryConvertToType(const IJsonObject* node);
// Accepts a bool node, or the text "true" or "false" in upper or lower case.
template <> std::optional<bool> TryConvertToType(const IJsonObject* node);

template <Scalar T> std::optional<T> TryConvertToType(const IJsonObject* node) {
    if (const auto* own = dynamic_cast<const NodeFor<T>*>(node)) return T(own->GetValue());
    if constexpr (std::floating_point<T>)
        if (const auto* integer = dynamic_cast<const JSONLong*>(node)) return T(integer->GetValue());
    return {};
}
template <Scalar T> T ConvertToType(const IJsonObject* node, T defaultIfIncompatible) {
    return TryConvertToType<T>(node).value_or(std::move(defaultIfIncompatible));
}

}

namespace JSONHelper = Quovell::JSONHelper;
