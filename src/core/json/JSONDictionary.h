#pragma once
#include "core/json/JSONHashtable.h"

namespace Quovell {

// A map whose keys are nodes of any kind, told apart by identity. A key that is added becomes the dictionary's own.
// In a text it is an object that begins with the marker pair, which is no entry.
class JSONDictionary final : public JSONMap<JSONDictionary, IJsonObject*> {
public:
    static constexpr std::string_view markerKey = "TokenDictionaryKey", markerValue = "TokenDictionaryValue";
    // Appends the opening brace and the marker pair.
    static void EncodeOpening(std::string& json);

    ~JSONDictionary() override { Reset(); }

    void Encode(std::string& json) const override;
    JSONTree<> Clone() const override;

private:
    void Reset() override;
};

}

using Quovell::JSONDictionary;
