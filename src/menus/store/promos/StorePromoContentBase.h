#pragma once
#include "common/localisation/Strings.h"
#include "progress/store/StorePromoManager.h"

// Provides title, description and remaining time of the active store promotion for the bindings of its child objects.
// Updates these texts when the time, the language or the promotion changes.
class StorePromoContentBase : public Component {
public:
    const std::string& PromoTitle() const { return m_promoTitle; }
    const std::string& PromoDesc() const { return m_promoDesc; }
    const std::string& PromoTimeLeft() const { return m_promoTimeLeft; }

protected:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnUpdate() override;

    // Derived classes update their own widgets here when the store promotion changes. There may be no active promotion.
    virtual void UpdateContent() {}

    bool ShowsActivePromotion() const;
    void Refresh();
    void RefreshTimeLeft();

private:
    // In this text, {0}, {1} and {2} are the remaining days, hours and minutes.
    Strings m_textRemainingLocId = "STORE_PROMO_TIME_LEFT"_text;

    std::string m_promoTitle, m_promoDesc, m_promoTimeLeft;
    std::optional<StorePromoManager::StorePromotionRoots> m_shownPromotion;
    std::int64_t m_shownMinutes = -1;

    DESCRIBE(StorePromoContentBase, Component, m_textRemainingLocId, m_promoTitle, m_promoDesc, m_promoTimeLeft)
};
