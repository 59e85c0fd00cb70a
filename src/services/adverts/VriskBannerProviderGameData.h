#pragma once
#include "services/adverts/configuration/GameDataProvider.h"

// Where this game has its banners, and how much of the screen's unsafe bands they leave free.
class VriskBannerProviderGameData : public Quovell::Advertisement::BannerProviderGameData {
public:
    static constexpr float TopSafeAreaPercentageConst = 1, BottomSafeAreaPercentageConst = 0.7f;

    bool IsPlacedAtTheBottom(BannerType type) const override;
    float TopSafeAreaPercentage() const override { return m_topSafeAreaPercentage; }
    float BottomSafeAreaPercentage() const override { return m_bottomSafeAreaPercentage; }

private:
    float m_topSafeAreaPercentage = TopSafeAreaPercentageConst;
    float m_bottomSafeAreaPercentage = BottomSafeAreaPercentageConst;

    DESCRIBE(VriskBannerProviderGameData, BannerProviderGameData, m_topSafeAreaPercentage, m_bottomSafeAreaPercentage)
};
