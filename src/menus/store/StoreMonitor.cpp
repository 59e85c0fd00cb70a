/*
 * Shows one store entry, named or drawn at random, on a card below this object. Nothing appears
 * until Display has run and the store is initialised, and whichever comes last leads to
 * InitialiseEntry, which picks the entry and fills the card. OnStoreUpdateFinished only refills
 * the card, so a random choice stays until InitialiseEntry runs again.
 */
#include "menus/store/StoreMonitor.h"
#include "common/events/EventDispatch.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "engine/maths/Random.h"
#include "menus/store/StoreEntryController.h"
#include "progress/store/StoreContent.h"

REGISTER_TYPE(StoreMonitor);

void StoreMonitor::OnStart() {
    EventDispatch::RegisterInterest("OnStoreInitialised", this, &StoreMonitor::InitialiseEntry);
    EventDispatch::RegisterInterest("OnStoreUpdateFinished", this, &StoreMonitor::PopulateEntry);
    EventDispatch::RegisterInterest("OnStorePurchaseStarted", this, &StoreMonitor::Event_OnStorePurchaseStarted);
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &StoreMonitor::Event_OnStorePurchaseCompleted);
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this,
                                    &StoreMonitor::Event_VriskServerConnectionAttempt);
}

Routine StoreMonitor::Display() {
    co_await NextFrame();
    m_displayed = true;
    InitialiseEntry();
}

void StoreMonitor::SetEntryID(std::string id) {
    m_storeEntryID = std::move(id);
    m_randomiseEntry = false;
    InitialiseEntry();
}

void StoreMonitor::InitialiseEntry() {
    if (!m_displayed || !StoreContent::StoreInitialised()) return;
    // A name wins over a random choice. With neither, the current entry stays as it is.
    if (!m_storeEntryID.empty()) m_currentEntry = NamedEntry();
    else if (m_randomiseEntry) m_currentEntry = RandomEntry();
    PopulateEntry();
}

StoreEntry* StoreMonitor::NamedEntry() const {
    if (StoreEntry* entry = StoreContent::GetStoreEntry(m_storeEntryID)) return entry;
    // The alternate name is tried only if the first one finds nothing and the current platform is
    // among the flags.
    const bool hasOther = HasFlag(m_PlatformOveride, StoreContent::GetCurrentPlatform());
    return hasOther ? StoreContent::GetStoreEntry(m_alternateStoreEntryID) : nullptr;
}

StoreEntry* StoreMonitor::RandomEntry() {
    std::vector<StoreEntry*> onOffer;
    for (StoreEntry* entry : StoreContent::StockList()) {
        // Comes before the tests below, which read the state of the entry.
        StoreContent::ValidateEntry(*entry);
        if (entry->m_type != StoreEntryType::Event && !entry->IsHidden() && !entry->Has(StoreEntry::State::Purchased))
            onOffer.push_back(entry);
    }
    // An empty list has no index to draw, so it gives null, and PopulateEntry then leaves the card
    // alone.
    return onOffer.empty() ? nullptr : onOffer[Random::Range(0, int(onOffer.size()))];
}

void StoreMonitor::PopulateEntry() {
    if (!m_displayed || !m_currentEntry) return;
    using enum StoreEntryController::Display;
    if (const Ref<StoreEntryController> card = GetObject().FindBelow<StoreEntryController>(Include::Inactive))
        card->PopulateEntry(*m_currentEntry, m_isMainMenu || m_updateDownloadDisplay ? UpdateDownload : IgnoreTimeOut);
}
