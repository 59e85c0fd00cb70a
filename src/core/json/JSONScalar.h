#pragma once
#include "core/json/JSONObjectPooled.h"
#include <cstdint>

namespace Quovell {

// A node that holds a bool or a number.
template <class T> class JSONScalar final : public JSONObjectPooled<JSONScalar<T>> {
public:
    static constexpr int poolSize = std::is_same_v<T, bool> ? 150 : std::is_integral_v<T> ? 500 : 100;

    static JSONTree<JSONScalar> Create(T value) {
        JSONTree<JSONScalar> node = JSONScalar::Spawn();
        node->m_value = value;
        return node;
    }

    T GetValue() const { return m_value; }
    void SetValue(T value) { m_value = value; }

    void Encode(std::string& json) const override;
    JSONTree<> Clone() const override;

private:
    void Reset() override { m_value = {}; }

    T m_value{};
};

using JSONBool = JSONScalar<bool>;
using JSONLong = JSONScalar<std::int64_t>;
// A node that holds a double. Encode writes at most four decimals and no exponent, or null if the number is not finite.
using JSONDouble = JSONScalar<double>;

template <> void JSONBool::Encode(std::string& json) const;
template <> void JSONLong::Encode(std::string& json) const;
template <> void JSONDouble::Encode(std::string& json) const;

}

using Quovell::JSONBool;
using Quovell::JSONDouble;
using Quovell::JSONLong;
