/*
 * Shows one advert's icon at a time and moves on through the list with each press. OnEnable()
 * registers the button with KVXPromo, which hands over the adverts through
 * TryActivateLaunchButton(). Each change of icon goes through TryShow(), which returns the old
 * icon before it requests the new one.
 */
#include "menus/promotions/crosspromo/KVXPromoUI_LaunchButton.h"
#include "engine/ui/Image.h"
#include "menus/promotions/crosspromo/KVXPResourceManager.h"
#include "menus/promotions/crosspromo/KVXPromo.h"

REGISTER_TYPE(KVXPromoUI_LaunchButton);

void KVXPromoUI_LaunchButton::OnEnable() {
    m_Content->SetActive(false);
    m_impressionCount = 0;
    // Registering comes last, so that hiding the content and resetting the count can't undo the
    // effect of an advert that is shown in response.
    KVXPromo::LaunchButtonPlacementActive(*this);
}

void KVXPromoUI_LaunchButton::OnDisable() {
    if (m_Content) m_Content->SetActive(false);
    ReleaseIcon();
    KVXPromo::LaunchButtonPlacementInactive(*this);
}

void KVXPromoUI_LaunchButton::TryActivateLaunchButton(const KVXPromoIconConfig& config, std::vector<KVXPromoAd> ads) {
    m_ads = std::move(ads);
    if (m_ads.empty()) return;
    const auto first = std::ranges::find(m_ads, config.FirstAd, &KVXPromoAd::Name);
    // A FirstAd that isn't in the list, for example because that advert was refused, falls back to
    // index 0.
    m_currentAd = first == m_ads.end() ? 0 : int(first - m_ads.begin());
    TryShow();
}

void KVXPromoUI_LaunchButton::LaunchButtonClicked() {
    if (m_ads.empty()) return;
    // The request must use the index before it moves on, so that the view opens with the game
    // whose icon was pressed. With three adverts and index 2, the view gets 2 and the button
    // changes to (2 + 1) % 3 = 0.
    KVXPromo::FullScreenViewRequestedFromLaunchButton(m_currentAd);
    // A single advert keeps its icon, and the press doesn't count as a new impression.
    if (m_ads.size() == 1) return;
    m_currentAd = (m_currentAd + 1) % int(m_ads.size());
    TryShow();
}

void KVXPromoUI_LaunchButton::TryShow() {
    ReleaseIcon();
    const Ref<Sprite> icon = KVXPromo::Pictures()->RequestIconTexture(m_ads[m_currentAd].IconTexture);
    m_IconImage->SetSprite(icon);
    m_Content->SetActive(bool(icon));
    // Impressions are numbered from 0 after each OnEnable(), and an icon that isn't available uses
    // up no number.
    if (icon) KVXPromo::OnShowLaunchButton(m_ads[m_currentAd], m_impressionCount++);
}

void KVXPromoUI_LaunchButton::ReleaseIcon() {
    KVXPResourceManager* pictures = KVXPromo::Pictures();
    if (!pictures || !m_IconImage) return;
    pictures->ReleaseIconTexture(m_IconImage->GetSprite());
    m_IconImage->SetSprite({});
}
