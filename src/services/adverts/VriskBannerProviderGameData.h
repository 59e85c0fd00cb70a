#pragma once
#include "services/adverts/configuration/GameDataProvider.h"

// Tells whether an advert banner is at the bottom of the display, and how far it is from the display's edge.
class VriskBannerProviderGameData : public Quovell::Advertisement::BannerProviderGameData {
public:
    // Distance between a banner and the display's edge: 0.7 means 70% of the height that rounded corners or a notch
    // take up.
    static constexpr float TopSafeAreaPercentageConst = 1, BottomSafeAreaPercentageConst = 0.7f;

    bool IsPlacedAtTheBottom(BannerType type) const override;
    float TopSafeAreaPercentage() const override { return m_topSafeAreaPercentage; }
    float BottomSafeAreaPercentage() const override { return m_bottomSafeAreaPercentage; }

private:
    float m_topSafeAreaPercentage = TopSafeAreaPercentageConst;
    float m_bottomSafeAreaPercentage = BottomSafeAreaPercentageConst;

    DESCRIBE(VriskBannerProviderGameData, BannerProviderGameData, m_topSafeAreaPercentage, m_bottomSafeAreaPercentage)
};
