#pragma once
#include <optional>
#include <string>
#include <typeindex>

namespace Quovell {

// A section of data that a server may update. All payloads that take the same `Data` are one family; it is a reference
// or a pointer, such as `const Message&`, and lasts only for the call.
template <class Data> class IPayload {
public:
    using PayloadData = Data;

    virtual ~IPayload() = default;
    // The name under which its data arrives.
    virtual std::string GetIdentifier() const = 0;
    // May throw: the batch then goes on without this entry.
    virtual void UpdateData(Data data) = 0;
};

// Finds identifier and data in the items of a batch, for one family of payloads. It is copied into the batch.
template <class Item, class Data> class IPayloadReader {
public:
    using PayloadItem = Item;
    struct Entry {
        std::string identifier;
        Data data; // may point into the item
    };

    virtual ~IPayloadReader() = default;
    static std::type_index GetPayloadType() { return typeid(IPayload<Data>); }
    // None for an item that carries nothing.
    virtual std::optional<Entry> GetKeyValueFromData(const Item& item) const = 0;
};

}

using Quovell::IPayload;
using Quovell::IPayloadReader;
