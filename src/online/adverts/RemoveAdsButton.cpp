#include "online/adverts/RemoveAdsButton.h"

#include "app/stacks/MenuStack.h"
#include "common/events/EventDispatch.h"
#include "meta/store/promos/StorePromoManager.h"
#include "online/adverts/VriskAdSettings.h"

REGISTER_TYPE(RemoveAdsButton);

void RemoveAdsButton::OnEnable() {
    EventDispatch::RegisterInterest("OnPaidUserFlagUpdated", this, &RemoveAdsButton::Event_OnPaidUserFlagUpdated);
    UpdateVisibility();
}

void RemoveAdsButton::OnDisable() { EventDispatch::UnregisterAllInterest(this); }

void RemoveAdsButton::UpdateVisibility() {
    m_showRemoveAdsButton = !StorePromoManager::GetActivePromotion() && !VriskAdSettings::IsPaidUser();
}

void RemoveAdsButton::ShowStore() {
    MenuStack::MoveToPage(m_enumID, m_ReplaceCurrentPage);
    EventDispatch::GenerateEvent("RemoveAdsButtonPressed");
}
