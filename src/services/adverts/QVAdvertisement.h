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

// Gives the game access to the advert providers that the settings allow. Restarts the providers whenever the player's
// consent changes. Created when the application starts.
class QVAdvertisement : public PlainSystem {
public:
    // If either argument is null, there are no adverts, and the system is never initialised.
    QVAdvertisement(std::unique_ptr<AdSettings> settings, Ref<AdConfiguration> configuration);
    ~QVAdvertisement() override;
    static QVAdvertisement& Instance();
    // Waits until a QVAdvertisement is registered and initialised.
    static Routine WaitUntilInitialised();

    // Stays the same object when the providers are restarted.
    AdCallback& GetAdCallback() { return m_adCallback; }
    Ref<AdConfiguration> GetAdConfiguration() const { return m_adConfiguration; }
    // Parent of the objects that receive messages from advert networks.
    Object& AdvertisementTransform();

    // Keeps the first PreConfig for each provider, even if another comes in a later call.
    void Initialise(std::span<const PreConfig> preConfigs = {});
    bool IsInitialised() const { return m_isInitialised; }

    // Returns null before the initialisation, and while the settings forbid rewarded videos.
    Ref<IRewardedVideoProvider> GetEnabledRewardedVideoProvider() const;
    Ref<IInterstitialProvider> GetEnabledInterstitialProvider(InterstitialType type) const;
    Ref<IBannerProvider> GetEnabledBannerProvider() const;
    bool IsRewardedVideoAvailable() const;

    // Called as soon as the adverts are initialised. Gets the provider, or null if the settings forbid its adverts.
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
