#pragma once
#include "common/messages/schema/StoreEffectMessages.h"
#include "progress/liveevents/EventBehaviours.h"

namespace ZoltVrisk::Server {

// Offers cards of a character in the store. The event doesn't end while a purchase is in progress.
class EventEffectStoreCards : public NetworkEventEffect<GameServerAPI::EventEffectStoreCards>,
                              public IEventEffectStoreEntry {
public:
    std::string CharacterCard() const { return EffectNetworkData().characterCard.value_or(""); }

    bool CanEventProgressToNextState(EventStatus current, EventStatus next) const override;
    void OnParentEventAction(Event& event, EventActions action) override;

    std::string StoreEntryIdentifier() const override { return m_storeEntryIdentifier; }
    void UpdateStoreEntry(StoreEntry& entry) const override;

private:
    std::string m_storeEntryIdentifier; // empty until the event is initialised
};

}

using ZoltVrisk::Server::EventEffectStoreCards;
