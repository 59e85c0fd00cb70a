#pragma once
#include "core/Engine.h"
#include "core/payloads/IPayload.h"

namespace Quovell {

// Updates the payloads of a PayloadPopulator with data from a server. Each update waits until
// PayloadPopulator::IsSafePointToUpdateProperties returns true. The PayloadPopulator owns this object.
class PayloadPropertyBuilder {
public:
    using Completion = std::function<void()>;

    explicit PayloadPropertyBuilder(std::function<bool()> isAllowedToUpdate)
        : m_isAllowedToUpdate(std::move(isAllowedToUpdate)) {}
    PayloadPropertyBuilder(const PayloadPropertyBuilder&) = delete;
    ~PayloadPropertyBuilder() { CleanupPendingUpdates(); }

    // Lets the server update `property`, which is a payload or a list of payloads. If `property` is a list, each update
    // adds a new payload to the list.
    template <class Property> void AddProperty(Property& property);

    // Updates the properties that were added by AddProperty, once m_isAllowedToUpdate returns true. Cancels an earlier
    // update of the same payload type if it is still waiting.
    template <class Reader>
    void UpdateProperties(std::vector<typename Reader::PayloadItem> items, Reader reader, Completion completion,
                          bool clearCollectionTypes);
    template <class Reader>
    void UpdateProperty(Reader::PayloadItem item, Reader reader, Completion completion,
                        bool clearIfPropertyIsCollection);

    void CleanupPendingUpdates();

private:
    struct PropertyData {
        // typeid(IPayload<Data>), where Data is the type of the data that `update` expects.
        std::type_index family;
        std::function<void(const void* data)> update;
        std::function<void()> clear; // clears the list; null if the property is not a list
    };
    using Work = std::move_only_function<void()>;

    template <class Payload> void AddPayload(const Payload& sample, auto update, std::function<void()> clear = {});
    template <class Reader> void Apply(const Reader::PayloadItem& item, const Reader& reader, bool clearCollection);
    void UpdateProperty(std::type_index family, const std::string& identifier, const void* data, bool clearCollection);
    void ClearCollectionsOfType(std::type_index family);
    void Schedule(std::type_index family, Work apply, Completion completion);

    std::function<bool()> m_isAllowedToUpdate;
    std::map<std::string, PropertyData> m_propertyReferences;
    std::map<std::type_index, Ref<Running>> m_pendingUpdates;
};

template <class Property> void PayloadPropertyBuilder::AddProperty(Property& property) {
    if constexpr (requires { typename Property::PayloadData; }) {
        AddPayload(property, [&property](const auto& data) { property.UpdateData(data); });
    } else {
        using Element = Property::value_type;
        const auto clear = [&property] { property.clear(); };
        if constexpr (requires { typename Element::element_type; }) {
            using Payload = Element::element_type;
            const auto append = [&property](const auto& data) {
                auto payload = std::make_unique<Payload>();
                payload->UpdateData(data);
                property.push_back(std::move(payload));
            };
            AddPayload(Payload(), append, clear);
        } else {
            const auto append = [&property](const auto& data) {
                Element payload;
                payload.UpdateData(data);
                property.push_back(std::move(payload));
            };
            AddPayload(Element(), append, clear);
        }
    }
}

template <class Payload>
void PayloadPropertyBuilder::AddPayload(const Payload& sample, auto update, std::function<void()> clear) {
    using Data = Payload::PayloadData;
    const auto untyped = [update](const void* data) {
        update(*static_cast<const std::remove_reference_t<Data>*>(data));
    };
    m_propertyReferences.try_emplace(sample.GetIdentifier(), typeid(IPayload<Data>), untyped, std::move(clear));
}

template <class Reader>
void PayloadPropertyBuilder::UpdateProperties(std::vector<typename Reader::PayloadItem> items, Reader reader,
                                              Completion completion, bool clearCollectionTypes) {
    auto apply = [=, this, items = std::move(items)] {
        if (clearCollectionTypes) ClearCollectionsOfType(Reader::GetPayloadType());
        for (const auto& item : items) Apply(item, reader, false);
    };
    Schedule(Reader::GetPayloadType(), std::move(apply), std::move(completion));
}

template <class Reader>
void PayloadPropertyBuilder::UpdateProperty(Reader::PayloadItem item, Reader reader, Completion completion,
                                            bool clearIfPropertyIsCollection) {
    auto apply = [=, this, item = std::move(item)] { Apply(item, reader, clearIfPropertyIsCollection); };
    Schedule(Reader::GetPayloadType(), std::move(apply), std::move(completion));
}

template <class Reader>
void PayloadPropertyBuilder::Apply(const Reader::PayloadItem& item, const Reader& reader, bool clearCollection) {
    try {
        if (const auto entry = reader.GetKeyValueFromData(item))
            UpdateProperty(Reader::GetPayloadType(), entry->identifier, &entry->data, clearCollection);
    } catch (...) {
        LogCaught("Payload update");
    }
}

}
