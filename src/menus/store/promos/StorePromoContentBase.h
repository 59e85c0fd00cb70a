#pragma once
#include "common/localisation/Strings.h"
#include "progress/store/StorePromoManager.h"

// Tells the widgets below it of the active promotion: title, description and the time that is left. It keeps up with
// the clock, the language and a change of the promotion.
class StorePromoContentBase : public Component {
public:
    const std::string& PromoTitle() const { return m_promoTitle; }
    const std::string& PromoDesc() const { return m_promoDesc; }
    const std::string& PromoTimeLeft() const { return m_promoTimeLeft; }

protected:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnUpdate() override;

    // A subclass's own part of showing the promotion, which may be none.
    virtual void UpdateContent() {}

private:
    void Refresh();
    void RefreshTimeLeft();

    Strings m_textRemainingLocId = "STORE_PROMO_TIME_LEFT"_text; // authored: of days, hours and minutes

    std::string m_promoTitle, m_promoDesc, m_promoTimeLeft;
    std::optional<StorePromoManager::StorePromotionRoots> m_shownPromotion;
    std::int64_t m_shownMinutes = -1;

    DESCRIBE(StorePromoContentBase, Component, m_textRemainingLocId, m_promoTitle, m_promoDesc, m_promoTimeLeft)
};
