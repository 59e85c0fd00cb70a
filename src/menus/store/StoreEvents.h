#pragma once
#include "core/Engine.h"

class StoreEntryController;
struct StoreEntry;

// Reacts to the button of a store card: buys the card's entry, or opens the link of an entry that is already bought.
class StoreEvents : public Component {
public:
    // Returns the entry of the card on this object. If there is no card, returns the entry of the StoreMonitor on a
    // parent object. May be null.
    StoreEntry* GetStoreEntry() const;

    void Trigger_PurchaseRequested() const { Purchase(GetStoreEntry()); }
    void Trigger_EntryPurchaseRequested(const StoreEntryController& card) const;

private:
    static void Purchase(const StoreEntry* entry);

    DESCRIBE(StoreEvents, Component, Trigger_PurchaseRequested)
};
