#pragma once
#include "services/adverts/providers/BannerProvider.h"
#include "services/adverts/providers/InterstitialProvider.h"
#include "services/adverts/providers/RewardedVideoProvider.h"

// These classes simulate an advert network's reports about banners, interstitials and rewarded videos, such as "loaded"
// or "shown". The adverts themselves are shown by the classes in PublisherAdverts.h.
namespace Quovell::Advertisement {

class StubRewardedVideoProvider : public RewardedVideoProvider {
public:
    static constexpr double WaitRewardedVideoAvailableSeconds = 3;

    explicit StubRewardedVideoProvider(const AdProviderSetup& setup) : RewardedVideoProvider(setup) {}

protected:
    void InternalEnable() override { StartLoading(); }
    void InternalDisable() override;
    void InternalDeinitialise() override { InternalDisable(); }
    bool InternalIsAvailable() const override { return m_isAvailable; }
    void InternalShow(std::string_view) override;
    // Does nothing, so that rewards are reported at once. The base function would delay them until the video is hidden.
    void InternalOnShown() override {}
    void InternalOnHidden() override {}

private:
    void StartLoading();
    Routine EmulateLoad();
    Routine EmulateShow();

    Ref<Running> m_loading, m_showing;
    bool m_isAvailable = false;
};

class StubBannerProvider : public BannerProvider {
public:
    static constexpr float LoadTimeSeconds = 2, RefreshSeconds = 30;

    explicit StubBannerProvider(const AdProviderSetup& setup)
        : BannerProvider(setup, {BannerType::Standard, BannerType::MediumRectangle}) {}

protected:
    void InternalEnable() override;
    void InternalDisable() override;
    void InternalShutdown() override { InternalDisable(); }
    bool InternalIsShown(BannerType type) const override { return m_banners.at(int(type)).isShown; }
    void InternalShow(BannerType type) override;
    void InternalHide(BannerType type) override;

private:
    struct Banner {
        bool isShown = false, isLoaded = false;
        float refreshLeftSeconds = 0;
        Ref<Running> emulation;
    };

    Banner& Of(BannerType type) { return m_banners.at(int(type)); }
    void KeepLoaded(BannerType type);
    Routine EmulateLoadAndRefresh(BannerType type);

    std::array<Banner, 2> m_banners;
};

class StubInterstitialProvider : public InterstitialProvider {
public:
    explicit StubInterstitialProvider(const AdProviderSetup& setup) : InterstitialProvider(setup) {}

protected:
    bool InternalIsLoaded(InterstitialType type) const override { return m_isLoaded.at(int(type)); }
    void InternalLoad(InterstitialType type) override;
    void InternalShow(InterstitialType type) override;
    void InternalInterstitialTypeDisable(InterstitialType type) override { StopRoutine(m_showing.at(int(type))); }

private:
    Routine EmulateShow(InterstitialType type);

    std::array<bool, InterstitialTypes.size()> m_isLoaded{};
    std::array<Ref<Running>, InterstitialTypes.size()> m_showing;
};

}
