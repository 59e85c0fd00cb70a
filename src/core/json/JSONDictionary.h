#pragma once
#include "core/json/JSONHashtable.h"

namespace Quovell {

// A JSON map whose keys can be nodes of any type, not only texts. Keys are compared by address. A map that was read
// from a text has the marker as its first entry.
class JSONDictionary final : public JSONMap<JSONDictionary, IJsonObject*> {
public:
    static constexpr std::string_view markerKey = "TokenDictionaryKey", markerValue = "TokenDictionaryValue";
    // Appends "{" and the pair of markerKey and markerValue.
    static void EncodeOpening(std::string& json);
    static bool IsMarker(const IJsonObject& key, const IJsonObject* value);

    ~JSONDictionary() override { Reset(); }

    void Encode(std::string& json) const override;
    JSONTree<> Clone() const override;

private:
    void Reset() override;
};

}

using Quovell::JSONDictionary;
