/*
 * Writes a node with text keys as a JSON object, in the order of its entries and without the
 * marker that JSONDictionary adds, and copies it entry by entry.
 */
#include "core/json/JSONHashtable.h"
#include "core/json/JSONText.h"

namespace Quovell {

void JSONHashtable::Encode(std::string& json) const {
    json += '{';
    JSONText::Separator separator;
    for (const auto& [key, value] : m_container) {
        separator.AppendTo(json);
        JSONText::AppendString(json, key);
        json += ':';
        EncodeNode(value.get(), json);
    }
    json += '}';
}

JSONTree<> JSONHashtable::Clone() const {
    JSONTree<JSONHashtable> clone = Spawn();
    for (const auto& [key, value] : m_container) clone->Add(key, value);
    return clone;
}

}
