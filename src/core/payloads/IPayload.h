#pragma once
#include <optional>
#include <string>
#include <typeindex>

namespace Quovell {

// One section of the game's data that a server can update, such as the prices in the shop. `Data` is the type of the
// new values.
template <class Data> class IPayload {
public:
    using PayloadData = Data;

    virtual ~IPayload() = default;
    // Returns the name under which the server sends the data.
    virtual std::string GetIdentifier() const = 0;
    // `data` is valid only until this function returns. If this function throws, the other payloads are still updated.
    virtual void UpdateData(Data data) = 0;
};

// Gets the name and the new data of a payload from an `Item` of the server's reply.
template <class Item, class Data> class IPayloadReader {
public:
    using PayloadItem = Item;
    struct Entry {
        std::string identifier;
        Data data; // if Data is a pointer, it is valid only as long as the Item that was passed to GetKeyValueFromData
    };

    virtual ~IPayloadReader() = default;
    static std::type_index GetPayloadType() { return typeid(IPayload<Data>); }
    virtual std::optional<Entry> GetKeyValueFromData(const Item& item) const = 0;
};

}

using Quovell::IPayload;
using Quovell::IPayloadReader;
