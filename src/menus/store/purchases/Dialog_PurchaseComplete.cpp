#include "menus/store/purchases/Dialog_PurchaseComplete.h"
#include "engine/ui/Text.h"
#include "progress/rewards/RewardText.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_PurchaseComplete);

void Dialog_PurchaseComplete::Display(const StoreEntry& storeEntry) {
    if (DialogStack::IsNull()) return;
    if (const auto dialog = DialogStack::Instance()->FindDialog(DialogID).As<Dialog_PurchaseComplete>())
        dialog->m_storeEntries.push_back(&storeEntry);
    DialogStack::ShowDialog(DialogID);
}

void Dialog_PurchaseComplete::BeforeShow(const std::any&) {
    if (m_storeEntries.empty()) return Close();
    const StoreEntry* entry = m_storeEntries.back();
    m_storeEntries.pop_back();
    m_labelText->SetText(RewardText::Title(*entry));
    m_visualContentLoader.PlaceVisual(*m_iconRoot, {.storeEntryRequest = entry}, /*showQuantity=*/true);
}
