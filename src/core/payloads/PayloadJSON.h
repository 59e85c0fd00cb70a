#pragma once
#include "core/json/JSONHashtable.h"
#include "core/payloads/IPayload.h"

namespace Quovell {

// Base of payloads that a server updates with JSON. A null pointer means the JSON value null.
class PayloadJSON : public IPayload<const IJsonObject*> {
protected:
    // If the key has a value of the right type, the TryGet functions set the field and return true.
    static bool TryGetBool(const JSONHashtable& object, std::string_view key, bool& field);
    static bool TryGetDouble(const JSONHashtable& object, std::string_view key, double& field);
    static bool TryGetString(const JSONHashtable& object, std::string_view key, std::string& field);
    // Clears the list first, even if the key is missing. Elements that are not texts are logged and left out.
    static bool TryGetStringArray(const JSONHashtable& object, std::string_view key, std::vector<std::string>& list);
};

// Reads payloads from a JSON object. Each member of the object is the new data of one payload. The key of the member is
// the payload's identifier.
class PayloadReaderJSON final : public IPayloadReader<JSONHashtable::Entries::value_type, const IJsonObject*> {
public:
    // Returns copies of all members of `object`. The copies stay valid when the server's reply, which contains
    // `object`, is deleted.
    static std::vector<PayloadItem> ItemsOf(const JSONHashtable& object) { return {object.begin(), object.end()}; }

    std::optional<Entry> GetKeyValueFromData(const PayloadItem& item) const override {
        return Entry{item.first, item.second.get()};
    }
};

}

using Quovell::PayloadJSON;
using Quovell::PayloadReaderJSON;
