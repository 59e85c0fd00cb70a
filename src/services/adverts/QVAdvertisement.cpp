#include "services/adverts/QVAdvertisement.h"
#include "core/routines/QVCoroutine.h"
#include "core/systems/ProcessManager.h"
#include "services/adverts/AdSettings.h"
#include "services/adverts/configuration/AdConfiguration.h"
#include "services/adverts/native/NativeBridge.h"
#include "services/adverts/providers/AdFormatProvider.h"
#include "services/adverts/providers/AdProvider.h"
#include "services/adverts/providers/PlatformConstant.h"
#include "services/adverts/providers/Utility.h"

namespace Quovell::Advertisement {

QVAdvertisement::QVAdvertisement(std::unique_ptr<AdSettings> settings, Ref<AdConfiguration> configuration) {
    if (!settings || !configuration) return;
    m_adSettings = std::move(settings);
    m_adConfiguration = configuration;
    m_gameDataProvider = std::make_unique<GameDataProvider>(configuration->GetAllGameData());
    NativeBridge::SetupAdSdkLogging();
    CreateAdProviders();
    ProcessManager::SubscribeToAction(this, SystemAction::AppInitialise, Bind<&QVAdvertisement::OnAppInitialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::AppShutdown, Bind<&QVAdvertisement::OnAppShutdown>(this));
}

QVAdvertisement::~QVAdvertisement() = default;

QVAdvertisement& QVAdvertisement::Instance() { return *ProcessManager::GetSystem<QVAdvertisement>(); }

Routine QVAdvertisement::WaitUntilInitialised() {
    co_await Until([] {
        const Ref<QVAdvertisement> adverts = ProcessManager::GetSystemSafe<QVAdvertisement>();
        return adverts && adverts->IsInitialised();
    });
}

void QVAdvertisement::CreateAdProviders() {
    const int platform = PlatformConstant::GetRuntimePlatform();
    for (const AdProviderType type : m_adConfiguration->GetAdProviderTypes()) {
        if (const AdProviderClass make = PlatformConstant::TryGetAdProviderClassType(type))
            m_adProviders.push_back(
                make({*m_adSettings, *m_adConfiguration, type, platform, m_adCallback, *m_gameDataProvider}));
        else
            Utility::LogError(fmt::format("Ad provider for {} doesn't exist for platform {}.", ToText(type),
                                          Utility::PlatformName(platform)));
    }
}

Object& QVAdvertisement::AdvertisementTransform() {
    if (!m_host) {
        m_host = Object::Make("Advertisement");
        m_host->KeepAcrossScenes();
    }
    return *m_host;
}

void QVAdvertisement::Initialise(std::span<const PreConfig> preConfigs) {
    if (!m_adSettings) return;
    if (m_isInitialised) return Utility::LogError("Advertisement is already initialised.");
    for (const PreConfig& preConfig : preConfigs) m_preConfigs.try_emplace(preConfig->GetAdProviderType(), preConfig);
    if (m_initialising) return;
    m_adSettings->OnConsentUpdated += Bind<&QVAdvertisement::Reset>(this);
    m_initialising = QVCoroutine::Start(InitialiseProviders());
}

Routine QVAdvertisement::InitialiseProviders() {
    for (const auto& provider : m_adProviders) {
        const auto found = m_preConfigs.find(provider->GetAdProviderType());
        co_await provider->Initialise(found == m_preConfigs.end() ? nullptr : found->second);
    }
    m_isInitialised = true;
}

void QVAdvertisement::Reset() {
    Deinitialise();
    Initialise();
}

void QVAdvertisement::Deinitialise() {
    m_adSettings->OnConsentUpdated -= Bind<&QVAdvertisement::Reset>(this);
    SafeStopCoroutine(m_initialising);
    for (const auto& provider : m_adProviders) provider->Deinitialise();
    m_isInitialised = false;
}

void QVAdvertisement::OnAppInitialise() {
    if (m_adConfiguration->GetAdProviderTypes().empty())
        Utility::LogError("There's no ad providers set, please set them or remove the system from your project.");
}

void QVAdvertisement::OnAppShutdown() {
    Deinitialise();
    for (const auto& provider : m_adProviders) provider->Shutdown();
    m_adProviders.clear();
    m_preConfigs.clear();
    m_adSettings->Shutdown();
    if (const Ref<Object> host = std::exchange(m_host, {})) host->Destroy();
}

Ref<AdFormatProvider> QVAdvertisement::GetEnabledAdFormatProviderHandler(AdFormatType format) const {
    if (!m_isInitialised) return {};
    const std::optional type = m_adConfiguration->TryGetAdProviderTypeByAdFormatTypeSupported(format);
    if (!type) return {};
    const auto provider = std::ranges::find(m_adProviders, *type, &AdProvider::GetAdProviderType);
    if (provider == m_adProviders.end()) {
        Utility::LogError(fmt::format("We've got no ad provider for ad provider type {}.", ToText(*type)));
        return {};
    }
    const Ref<AdFormatProvider> handler = (*provider)->GetAdFormatProviderHandler(format);
    return handler && handler->IsEnabled() ? handler : nullptr;
}

Ref<IRewardedVideoProvider> QVAdvertisement::GetEnabledRewardedVideoProvider() const {
    return GetEnabledAdFormatProviderHandler(AdFormatType::RewardedVideo).As<IRewardedVideoProvider>();
}

// Returns null for the publisher's interstitials: the AdvertHarnessOverlay shows them itself.
Ref<IInterstitialProvider> QVAdvertisement::GetEnabledInterstitialProvider(InterstitialType type) const {
    const auto handler =
        GetEnabledAdFormatProviderHandler(AdFormatType::Interstitial).As<IInterstitialProviderHandler>();
    return handler && handler->IsInterstitialTypeEnabled(type) ? handler.As<IInterstitialProvider>() : nullptr;
}

Ref<IBannerProvider> QVAdvertisement::GetEnabledBannerProvider() const {
    return GetEnabledAdFormatProviderHandler(AdFormatType::Banner).As<IBannerProvider>();
}

bool QVAdvertisement::IsRewardedVideoAvailable() const {
    const Ref<IRewardedVideoProvider> provider = GetEnabledRewardedVideoProvider();
    return provider && provider->IsAvailable();
}

Routine QVAdvertisement::GetEnabledRewardedVideoProvider(Answer<IRewardedVideoProvider> answer) {
    co_await Until([this] { return m_isInitialised; });
    answer(GetEnabledRewardedVideoProvider());
}

Routine QVAdvertisement::GetEnabledInterstitialProvider(InterstitialType type, Answer<IInterstitialProvider> answer) {
    co_await Until([this] { return m_isInitialised; });
    answer(GetEnabledInterstitialProvider(type));
}

Routine QVAdvertisement::GetEnabledBannerProvider(Answer<IBannerProvider> answer) {
    co_await Until([this] { return m_isInitialised; });
    answer(GetEnabledBannerProvider());
}

void QVAdvertisement::RegisterAppForAdNetworkAttribution() { NativeBridge::RegisterAppForAdNetworkAttribution(); }
void QVAdvertisement::UpdateConversionValue(int conversionValue) {
    NativeBridge::UpdateConversionValue(conversionValue);
}

}
