#pragma once
#include "core/json/JSONHashtable.h"
#include "core/payloads/IPayload.h"

namespace Quovell {

// A payload whose data is a member of a JSON object: a node of any kind, or none.
class PayloadJSON : public IPayload<const IJsonObject*> {
protected:
    // Each sets the field only if the key holds a fitting value, and answers whether it did.
    static bool TryGetBool(const JSONHashtable& object, std::string_view key, bool& field);
    static bool TryGetDouble(const JSONHashtable& object, std::string_view key, double& field);
    static bool TryGetString(const JSONHashtable& object, std::string_view key, std::string& field);
    // Empties the list in any case. Elements that are no texts are logged and left out.
    static bool TryGetStringArray(const JSONHashtable& object, std::string_view key, std::vector<std::string>& list);
};

// Reads the members of a JSON object, whose keys are identifiers.
class PayloadReaderJSON final : public IPayloadReader<JSONHashtable::Entries::value_type, const IJsonObject*> {
public:
    // A batch may wait longer than a reply's tree lives, so these are clones.
    static std::vector<PayloadItem> ItemsOf(const JSONHashtable& object) { return {object.begin(), object.end()}; }

    std::optional<Entry> GetKeyValueFromData(const PayloadItem& item) const override {
        return Entry{item.first, item.second.get()};
    }
};

}

using Quovell::PayloadJSON;
using Quovell::PayloadReaderJSON;
