/*
 * Offers the way to the store only while no store promotion is active and the player isn't a paid
 * user.
 */
#include "menus/store/RemoveAdsButton.h"
#include "common/events/EventDispatch.h"
#include "progress/store/StorePromoManager.h"
#include "services/adverts/VriskAdSettings.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(RemoveAdsButton);

void RemoveAdsButton::OnEnable() {
    // The paid flag can change while the button is enabled, so the visibility is worked out again
    // at each such event.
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
