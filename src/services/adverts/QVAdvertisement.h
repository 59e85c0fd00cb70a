#pragma once
#include "core/systems/ISystem.h"
#include "services/adverts/AdCallback.h"
#include "services/adverts/AdFormats.h"

namespace Quovell::Advertisement {

class AdConfiguration;
class AdFormatProvider;
class AdProvider;
class AdSettings;
class GameDataProvider;

// The way to all adverts: makes the providers that the configuration names, starts them anew whenever the player's
// consent changes, and hands out those that the settings allow. A system of the application.
class QVAdvertisement : public PlainSystem {
public:
    // Without either it stays empty, and is never initialised.
    QVAdvertisement(std::unique_ptr<AdSettings> settings, Ref<AdConfiguration> configuration);
    ~QVAdvertisement() override;
    static QVAdvertisement& Instance();
    // Until one is registered and initialised.
    static Routine WaitUntilInitialised();

    // The same for the whole life of the system.
    AdCallback& GetAdCallback() { return m_adCallback; }
    Ref<AdConfiguration> GetAdConfiguration() const { return m_adConfiguration; }
    // The object below which the listeners to a network's messages live.
    Object& AdvertisementTransform();

    // Of two for one provider the first counts, also in later calls.
    void Initialise(std::span<const PreConfig> preConfigs = {});
    bool IsInitialised() const { return m_isInitialised; }

    // None before it is initialised, and while the settings forbid the format.
    Ref<IRewardedVideoProvider> GetEnabledRewardedVideoProvider() const;
    Ref<IInterstitialProvider> GetEnabledInterstitialProvider(InterstitialType type) const;
    Ref<IBannerProvider> GetEnabledBannerProvider() const;
    bool IsRewardedVideoAvailable() const;

    // The same, as soon as it is initialised.
    template <class Provider> using Answer = std::function<void(Ref<Provider>)>;
    Routine GetEnabledRewardedVideoProvider(Answer<IRewardedVideoProvider> answer);
    Routine GetEnabledInterstitialProvider(InterstitialType type, Answer<IInterstitialProvider> answer);
    Routine GetEnabledBannerProvider(Answer<IBannerProvider> answer);

    void RegisterAppForAdNetworkAttribution();
    void UpdateConversionValue(int conversionValue);

private:
    void CreateAdProviders();
    Routine InitialiseProviders();
    void Reset();
    void Deinitialise();
    void OnAppInitialise();
    void OnAppShutdown();

    Ref<AdFormatProvider> GetEnabledAdFormatProviderHandler(AdFormatType format) const;

    AdCallback m_adCallback;
    Ref<AdConfiguration> m_adConfiguration;
    std::unique_ptr<AdSettings> m_adSettings;
    std::unique_ptr<GameDataProvider> m_gameDataProvider;
    std::vector<std::unique_ptr<AdProvider>> m_adProviders; // in the configuration's order
    std::map<AdProviderType, PreConfig> m_preConfigs;
    Ref<Object> m_host;
    Ref<Running> m_initialising;
    bool m_isInitialised = false;
};

}

using Quovell::Advertisement::QVAdvertisement;
