#include "menus/store/promos/GenericStorePromoContent.h"
#include "shell/dialogs/DialogPanel.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(GenericStorePromoContent);

// Closes the dialog when the promotion ends. Otherwise, the dialog would be empty.
void GenericStorePromoContent::OnUpdate() {
    if (StorePromoManager::GetActivePromotion()) StorePromoContentBase::OnUpdate();
    else GetObject().Get<DialogPanel>().Dismiss();
}

void GenericStorePromoContent::UpdateContent() {
    for (const Look& look : m_looks) look.m_imageObject->SetActive(StorePromoManager::IsActive(look.m_storePromoRoot));
}

void GenericStorePromoContent::Action_GoToPage() const {
    for (const Look& look : m_looks)
        if (StorePromoManager::IsActive(look.m_storePromoRoot)) MenuStack::MoveToPage(look.m_menuPage);
}
