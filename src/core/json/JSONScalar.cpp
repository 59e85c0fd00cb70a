#include "core/json/JSONScalar.h"
#include "core/json/JSONText.h"
#include <cmath>
#include <fmt/format.h>

namespace Quovell {

template <class T> JSONTree<> JSONScalar<T>::Clone() const { return Create(m_value); }
template JSONTree<> JSONBool::Clone() const;
template JSONTree<> JSONLong::Clone() const;
template JSONTree<> JSONDouble::Clone() const;

template <> void JSONBool::Encode(std::string& json) const { JSONText::AppendBool(json, m_value); }

template <> void JSONLong::Encode(std::string& json) const { JSONText::AppendInteger(json, m_value); }

template <> void JSONDouble::Encode(std::string& json) const {
    if (!std::isfinite(m_value)) return EncodeNode(nullptr, json);

    constexpr int scale = 10000;
    double whole = 0;
    const int decimals = int(std::round(std::modf(std::abs(m_value), &whole) * scale));
    fmt::format_to(std::back_inserter(json), "{}{:.0f}.{:04}", m_value < 0 ? "-" : "", whole + (decimals == scale),
                   decimals % scale);
    while (json.back() == '0') json.pop_back();
    if (json.back() == '.') json.pop_back();
}

}
