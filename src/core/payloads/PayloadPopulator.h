#pragma once
#include "core/payloads/PayloadPropertyBuilder.h"

namespace Quovell {

// Base class of an object that updates its fields with data from a server, such as GameData. The constructor of the
// subclass lists these fields: AddPayloads(m_revive, m_zones).
class PayloadPopulator {
public:
    using Completion = PayloadPropertyBuilder::Completion;

    virtual ~PayloadPopulator() = default;

    // Updates wait until this returns true. Called when an update arrives, and then once per frame.
    virtual bool IsSafePointToUpdateProperties() const { return true; }

    template <class Reader>
    void UpdateProperties(std::vector<typename Reader::PayloadItem> items, Reader reader, Completion completion = {},
                          bool clearCollectionTypes = true) {
        m_payloadPropertyBuilder.UpdateProperties(std::move(items), std::move(reader), std::move(completion),
                                                  clearCollectionTypes);
    }
    template <class Reader>
    void UpdateProperty(Reader::PayloadItem item, Reader reader, Completion completion = {},
                        bool clearIfPropertyIsCollection = false) {
        m_payloadPropertyBuilder.UpdateProperty(std::move(item), std::move(reader), std::move(completion),
                                                clearIfPropertyIsCollection);
    }

protected:
    template <class... Properties> void AddPayloads(Properties&... properties) {
        (m_payloadPropertyBuilder.AddProperty(properties), ...);
    }

private:
    PayloadPropertyBuilder m_payloadPropertyBuilder{[this] { return IsSafePointToUpdateProperties(); }};
};

}

using Quovell::PayloadPopulator;
