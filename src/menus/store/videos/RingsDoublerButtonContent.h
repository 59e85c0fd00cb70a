#pragma once
#include "menus/store/videos/RewardedVideoAd.h"

// Offers a video after a run. If the player watches the video, doubles the rings of that run and then raises
// "UpdateAdDoubleRings".
class RingsDoublerButtonContent : public RewardedVideoAd {
public:
    static constexpr std::string_view DoubleRingsWithRewardedVideo = "Double Rings With Rewarded Video";
    static std::string DoubleRingsWithRewardedVideoStoreID();

    RingsDoublerButtonContent();

    bool RewardAvailable() const override;
    // Factor for rings, not for the score: "2x" if the player owns the DoubleRing power-up, otherwise empty.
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
