/*
 * Writes a list node as JSON text in brackets, copies it into a node from the pool, and empties it
 * from the back, one child at a time.
 */
#include "core/json/JSONArray.h"
#include "core/json/JSONText.h"

namespace Quovell {

void JSONArray::Encode(std::string& json) const {
    json += '[';
    JSONText::Separator separator;
    for (const JSONTree<>& element : m_value) {
        separator.AppendTo(json);
        EncodeNode(element.get(), json);
    }
    json += ']';
}

JSONTree<> JSONArray::Clone() const {
    JSONTree<JSONArray> clone = Spawn();
    clone->m_value = m_value;
    return clone;
}

void JSONArray::Reset() {
    while (!m_value.empty()) m_value.pop_back();
}

}
