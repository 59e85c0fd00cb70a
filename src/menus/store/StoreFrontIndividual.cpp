/*
 * Keeps a section's cards in step with the entries that its store group offers. Enabling the
 * section and several store events lead to ReLoadStore, which rebuilds the list if needed and then
 * refills the cards. OnUpdate polls for downloads and for the availability of video adverts.
 * m_storeList pairs each entry with its card and is emptied when the section is disabled.
 */
#include "menus/store/StoreFrontIndividual.h"
#include "common/events/EventDispatch.h"
#include "core/routines/QVCoroutine.h"
#include "menus/frame/CurrencyPause.h"
#include "menus/store/StoreEntryController.h"
#include "menus/store/StoreEntryPoolFinder.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "progress/store/DoubleStoreRings.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreOffers.h"
#include "progress/store/StorePromoManager.h"
#include "progress/store/StoreUtils.h"

REGISTER_TYPE(StoreFrontIndividual);

namespace {

using State = StoreEntry::State;

SpawnPool& Pool() { return StoreEntryPoolFinder::Instance()->StoreEntrySpawnPool(); }

// Makes icons of the bought rings and gems fly to their counters.
Routine SpawnParticlesCoroutine(Vector3 source, int rings, int gems) {
    // Keep the old numbers in the top bar until the icons fly there.
    const CurrencyPause pause;
    // The pause is a local of the coroutine, so it lasts across this wait and ends when the
    // coroutine finishes.
    co_await NextFrame();
    for (const auto& [kind, amount] :
         {std::pair(RewardParticleType::GoldRing, rings), {RewardParticleType::Gems, gems}}) {
        if (amount < 1) continue;
        RewardParticleSystem::Instance()->SetParticleSourceFromUIPosition(kind, source);
        RewardParticleSystem::Instance()->AnimateParticles(kind, amount);
    }
}

}

// Registers for more than the time the section is shown. While it is hidden, ReLoadStore returns
// early and the purchase events find an empty list.
void StoreFrontIndividual::OnCreate() {
    using Self = StoreFrontIndividual;
    EventDispatch::RegisterInterest("OnStoreInitialised", this, &Self::ReLoadStore);
    EventDispatch::RegisterInterest("OnStoreUpdateFinished", this, &Self::ReLoadStore);
    EventDispatch::RegisterInterest("OnFinaliseStoreEntryPurchaseFinished", this, &Self::ReLoadStore);
    EventDispatch::RegisterInterest("OnStorePurchaseStarted", this, &Self::Event_OnStorePurchaseStarted);
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &Self::Event_OnStorePurchaseCompleted);
}

void StoreFrontIndividual::OnEnable() {
    // Stored before the cards are filled, so that OnUpdate has a value to compare with from its
    // first call.
    m_wasVideoAdAvailable = StoreUtils::IsVideoAdAvailable();
    ReLoadStore();
}

void StoreFrontIndividual::OnUpdate() {
    for (StoreListing& listing : m_storeList) {
        StoreEntry& entry = *listing.m_storeEntry;
        const bool downloading = entry.Has(State::Downloading);
        // The start and the end of a download change the button too, so the whole card is filled
        // again. In the frames between, only the progress bar moves.
        if (downloading != listing.m_wasDownloading)
            listing.m_storePanel->PopulateEntry(entry, StoreEntryController::Display::UpdateDownload);
        else if (downloading)
            listing.m_storePanel->PopulateMinimalEntry(entry, StoreEntryController::Display::UpdateDownload);
        listing.m_wasDownloading = downloading;
    }
    // Only upgrade entries can get the video button, so other sections needn't react when an
    // advert becomes available or runs out.
    if (m_storeGroup != StoreGroup::Upgrades || m_wasVideoAdAvailable == StoreUtils::IsVideoAdAvailable()) return;
    // The two values differ here, so flipping the flag stores the new one.
    m_wasVideoAdAvailable = !m_wasVideoAdAvailable;
    ReLoadStore();
}

// Updates all cards. Creates new cards only if the list of entries has changed, so that a button isn't replaced while
// the player presses it.
void StoreFrontIndividual::ReLoadStore() {
    if (!GetObject().Active()) return;
    const std::vector<StoreEntry*> entries = StoreOffers::GetStoreSubList(m_storeGroup);
    // The order counts as well: the same entries in a different order also lead to new cards.
    if (!std::ranges::equal(entries, m_storeList, {}, {}, &StoreListing::m_storeEntry)) {
        ClearPanels();
        CreateIndividualEntries(entries);
    }
    m_body->SetActive(!m_storeList.empty());
    PopulatePanelEntries();
}

void StoreFrontIndividual::CreateIndividualEntries(std::span<StoreEntry* const> entries) {
    for (StoreEntry* entry : entries) {
        const bool isSpecial = m_storePromoSpecial && entry->m_identifier == StorePromoManager::STORE_PROMO_BUNDLE_ID;
        Object& card = isSpecial ? *m_storePromoSpecial : *Pool().Spawn(m_entryTemplate);
        // The list's size before the push is the index of the card, so the first two names start
        // with 000 and 001.
        card.SetName(fmt::format("{:03} {}", m_storeList.size(), entry->TypeName()));
        card.SetParent(m_cards, Keep::Local);
        // A reused card may already have a place among its siblings. Moving each one to the end
        // gives them the order of the entries.
        card.MoveLast();
        card.SetLocalScale(Vector3(1));
        card.SetActive(true);
        m_storeList.push_back({entry, card.FindBelow<StoreEntryController>(Include::Inactive)});
    }
}

void StoreFrontIndividual::ClearPanels() {
    // At the end of the program, the pool may already be destroyed.
    for (const StoreListing& listing : m_storeList)
        if (listing.m_storePanel && StoreEntryPoolFinder::NotNull()) Pool().Return(listing.m_storePanel->GetObject());
    m_storeList.clear();
    if (m_storePromoSpecial) m_storePromoSpecial->SetActive(false);
}

void StoreFrontIndividual::PopulatePanelEntries() {
    for (const StoreListing& listing : m_storeList) {
        StoreContent::ValidateEntry(*listing.m_storeEntry);
        listing.m_storePanel->PopulateEntry(*listing.m_storeEntry, StoreEntryController::Display::UpdateDownload);
    }
}

// The result points into m_storeList, so it is valid only until the list is next rebuilt or
// cleared. It is null if no card here shows the entry.
const StoreFrontIndividual::StoreListing* StoreFrontIndividual::GetStoreListing(std::string_view identifier) const {
    for (const StoreListing& listing : m_storeList)
        if (listing.m_storeEntry->m_identifier == identifier) return &listing;
    return nullptr;
}

// Updates all cards, because they have shown a waiting sign in place of their buttons since the purchase started.
void StoreFrontIndividual::Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result) {
    PopulatePanelEntries();
    if (entry && result == StorePurchases::Result::Success) HandleCurrencyParticles(*entry);
}

void StoreFrontIndividual::HandleCurrencyParticles(const StoreEntry& bought) const {
    const StoreListing* listing = GetStoreListing(bought.m_identifier);
    // Every shown section hears of the purchase, but only the one that has a card for the entry
    // starts the icons.
    if (!listing || bought.m_type != StoreEntryType::Currency) return;
    // Applies the same factor as the card does, so 500 rings at a factor of 2 send 1000 to the
    // counter.
    const int rings = TruncateToInt(double(bought.m_awards.m_playerRings) * DoubleStoreRings::Factor(bought));
    const int gems = bought.m_awards.m_playerGems;
    if (rings < 1 && gems < 1) return;
    // Position and amounts are passed by value, so the coroutine needs neither the card nor the
    // entry after its wait.
    QVCoroutine::Start(SpawnParticlesCoroutine(listing->m_storePanel->ParticleSpawnRect()->Position(), rings, gems));
}
