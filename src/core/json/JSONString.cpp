#include "core/json/JSONString.h"
#include "core/json/JSONText.h"

namespace Quovell {

JSONTree<JSONString> JSONString::Create(std::optional<std::string_view> text) {
    JSONTree<JSONString> node = Spawn();
    node->SetValue(text);
    return node;
}

void JSONString::SetValue(std::optional<std::string_view> text) {
    m_hasText = text.has_value();
    if (text) m_value = *text;
    else m_value.clear();
}

void JSONString::Encode(std::string& json) const {
    JSONText::AppendString(json, m_hasText ? std::string_view(m_value) : "null");
}

JSONTree<> JSONString::Clone() const { return m_hasText ? Create(m_value) : Spawn(); }

}
