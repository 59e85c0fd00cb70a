/*
 * Opens and closes the full-screen view, with m_isShowing as the single record of whether it is
 * open. Show() fills the view and starts a routine that waits for the back key. The close button,
 * that routine and OnDisable() all end in CloseButtonClicked(), which notifies KVXPromo once for
 * each opening.
 */
#include "menus/promotions/crosspromo/KVXPromoUI_FullScreenPlacement.h"
#include "engine/device/Input.h"
#include "menus/promotions/crosspromo/KVXPromo.h"
#include "menus/promotions/crosspromo/KVXPromoUI_FullScreenView.h"

REGISTER_TYPE(KVXPromoUI_FullScreenPlacement);

void KVXPromoUI_FullScreenPlacement::OnEnable() {
    m_FullScreenView->GetObject().SetActive(false);
    KVXPromo::RegisterFullScreenView(*this);
}

void KVXPromoUI_FullScreenPlacement::Show(std::vector<KVXPromoAd> ads, int firstAdIndex,
                                          const std::optional<std::string>& localisedText) {
    if (!Active() || m_isShowing) return;
    m_isShowing = true;
    m_FullScreenView->GetObject().SetActive(true);
    m_FullScreenView->WillShow(std::move(ads), firstAdIndex, localisedText);
    StartRoutine(CloseAtBackKey());
}

Routine KVXPromoUI_FullScreenPlacement::CloseAtBackKey() {
    co_await Until([] { return Input::BackReleased(); });
    CloseButtonClicked();
}

void KVXPromoUI_FullScreenPlacement::CloseButtonClicked() {
    // Only the first call after Show() gets past this line. Disabling a page whose view is already
    // closed therefore sends no second notification.
    if (!std::exchange(m_isShowing, false)) return;
    if (m_FullScreenView) m_FullScreenView->GetObject().SetActive(false);
    KVXPromo::CloseFullScreenViewClicked();
    // Ends the wait for the back key when the view was closed in another way. Otherwise, the old
    // routine would still be waiting at the next Show().
    StopRoutines();
}
