/*
 * Turns a press on a store card into a purchase request or an opened link. Both triggers end in
 * Purchase, which ignores a missing entry and stops while StorePurchases takes no requests, unless
 * the press only opens a link that is already bought.
 */
#include "menus/store/StoreEvents.h"
#include "menus/store/StoreEntryController.h"
#include "menus/store/StoreMonitor.h"
#include "progress/store/StorePurchases.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(StoreEvents);

StoreEntry* StoreEvents::GetStoreEntry() const {
    if (const Ref<StoreEntryController> card = GetObject().Find<StoreEntryController>()) return card->GetStoreEntry();
    const Ref<StoreMonitor> monitor = GetObject().FindAbove<StoreMonitor>();
    return monitor ? monitor->Entry() : nullptr;
}

void StoreEvents::Trigger_EntryPurchaseRequested(const StoreEntryController& card) const {
    Purchase(card.GetStoreEntry());
}

void StoreEvents::Purchase(const StoreEntry* entry) {
    if (!entry) return;
    const bool opensLink = entry->IsSocialLink() && entry->Has(StoreEntry::State::Purchased);
    // Has to return before touches are blocked, or a press that leads to nothing would still lock
    // the screen for a while.
    if (!opensLink && !StorePurchases::TakesRequests()) return;

    // Block touches until the link or the video opens.
    if (entry->IsSocialLink() || entry->Has(StoreEntry::State::RewardedAd) ||
        entry->m_rewardReason == RewardReason::WatchVideo)
        ScreenBlockController::Instance()->BlockForFiveSeconds();

    if (opensLink) return StorePurchases::OpenStoreItemURL(*entry);
    StorePurchases::RequestPurchase(entry->m_identifier, StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem,
                                    StoreReason::StorePurchase);
}
