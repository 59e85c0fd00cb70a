#pragma once
#include "progress/store/StoreEntry.h"
#include "progress/store/StorePurchases.h"

class StoreEntryController;

// One section of the store page, with a card for each store entry. A section without entries takes no space.
class StoreFrontIndividual : public Component {
public:
    struct StoreListing {
        StoreEntry* m_storeEntry;
        Ref<StoreEntryController> m_storePanel;
        bool m_wasDownloading = false;
    };

    void ReLoadStore();
    const StoreListing* GetStoreListing(std::string_view identifier) const;
    void HighlightEntry(const StoreEntry* entry) { m_entryToHighlight = entry; }
    const StoreEntry* EntryToHighlight() const { return m_entryToHighlight; }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { ClearPanels(); }
    void OnUpdate() override;

private:
    void CreateIndividualEntries(std::span<StoreEntry* const> entries);
    void ClearPanels();
    void PopulatePanelEntries();
    void HandleCurrencyParticles(const StoreEntry& bought) const;

    void Event_OnStorePurchaseStarted(const StoreEntry*) { PopulatePanelEntries(); }
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);

    StoreGroup m_storeGroup = StoreGroup::Characters;
    Ref<Object> m_entryTemplate;
    // m_body is hidden while this section of the store has nothing to sell. m_cards is the parent of the cards for the
    // store entries.
    Ref<Object> m_body, m_cards;
    Ref<Object> m_storePromoSpecial; // card that only the starter pack uses; may be null

    std::vector<StoreListing> m_storeList;
    const StoreEntry* m_entryToHighlight = nullptr;
    bool m_wasVideoAdAvailable = false;

    DESCRIBE(StoreFrontIndividual, Component, m_storeGroup, m_entryTemplate, m_body, m_cards, m_storePromoSpecial)
};
