#pragma once
#include "core/Engine.h"
#include "progress/store/StoreQuote.h"

class StoreEntryController;
struct StoreEntry;

// What the button of a store card does: it buys the card's entry, or opens the link of one that is bought.
class StoreEvents : public Component {
public:
    // That of the card on its object, else that of the StoreMonitor above. It may be none.
    StoreEntry* GetStoreEntry() const;

    void Trigger_PurchaseRequested() const { Purchase(GetStoreEntry(), {}); }
    void Trigger_EntryPurchaseRequested(const StoreEntryController& card) const;

private:
    static void Purchase(const StoreEntry* entry, const std::optional<StoreQuote>& told);

    DESCRIBE(StoreEvents, Component, Trigger_PurchaseRequested)
};
