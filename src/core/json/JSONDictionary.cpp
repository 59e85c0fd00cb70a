/*
 * Writes, copies and empties maps whose keys are nodes. The written form opens with a marker pair,
 * by which JSONReader tells such a map from a plain object.
 */
#include "core/json/JSONDictionary.h"
#include "core/json/JSONText.h"

namespace Quovell {

void JSONDictionary::EncodeOpening(std::string& json) {
    json += '{';
    JSONText::AppendString(json, markerKey);
    json += ':';
    JSONText::AppendString(json, markerValue);
}

bool JSONDictionary::IsMarker(const IJsonObject& key, const IJsonObject* value) {
    using JSONHelper::TryConvertToType;
    return TryConvertToType<std::string_view>(&key) == markerKey &&
           TryConvertToType<std::string_view>(value) == markerValue;
}

void JSONDictionary::Encode(std::string& json) const {
    EncodeOpening(json);
    for (const auto& [key, value] : m_container) {
        if (IsMarker(*key, value.get())) continue; // EncodeOpening has written it
        // The marker pair stands before every entry, so each one needs a comma.
        json += ", ";
        key->Encode(json);
        json += ':';
        EncodeNode(value.get(), json);
    }
    json += '}';
}

JSONTree<> JSONDictionary::Clone() const {
    JSONTree<JSONDictionary> clone = Spawn();
    // A map owns its key nodes through plain pointers, so the clone needs its own copies;
    // release() hands them over.
    for (const auto& [key, value] : m_container) clone->Add(key->Clone().release(), value);
    return clone;
}

void JSONDictionary::Reset() {
    // clear() would drop only the pointers to the keys, so the nodes go back first.
    for (IJsonObject* key : Keys()) key->Release();
    m_container.clear();
}

}
