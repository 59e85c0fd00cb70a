#pragma once
#include "menus/store/videos/RewardedVideoAd.h"

// The rings of the last run once more, for a video. It raises "UpdateAdDoubleRings" when it has paid them.
class RingsDoublerButtonContent : public RewardedVideoAd {
public:
    static constexpr std::string_view DoubleRingsWithRewardedVideo = "Double Rings With Rewarded Video";
    static std::string DoubleRingsWithRewardedVideoStoreID();

    RingsDoublerButtonContent();

    bool RewardAvailable() const override;
    // Empty unless he owns the double rings, which have doubled them before.
    const std::string& ScoreMultiplier() const { return m_scoreMultiplier; }
    std::string_view ButtonMultiplier() const { return "x2"; }

protected:
    void OnEnable() override;
    void OnUpdate() override { RefreshAdState(); }
    void DoReward() override;

private:
    std::string m_scoreMultiplier;

    DESCRIBE(RingsDoublerButtonContent, RewardedVideoAd)
};
