#include "menus/store/purchases/Dialog_PurchaseComplete.h"
#include "engine/ui/Text.h"
#include "menus/store/purchases/Dialog_BundlePurchaseComplete.h"
#include "progress/rewards/RewardText.h"
#include "progress/store/StorePurchases.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_PurchaseComplete);

namespace {

// Does nothing for heroes and cards, which have their own dialogs.
void Confirm(const StoreEntry& bought) {
    if (!bought.m_metaItems.empty()) Dialog_BundlePurchaseComplete::Display(bought);
    else if (bought.m_type != StoreEntryType::Character && bought.m_type != StoreEntryType::CharacterCards)
        Dialog_PurchaseComplete::Display(bought);
}

}

void Dialog_PurchaseComplete::OnStart() {
    DialogRoot::OnStart();
    StorePurchases::OnSold().Add(*this, &Confirm);
}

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
