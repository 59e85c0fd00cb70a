#pragma once
#include "services/adverts/configuration/AdProviderConfiguration.h"

namespace Quovell::Advertisement {

// An asset that assigns the advert formats to providers, and configures each provider. If a format is listed twice, the
// first entry counts.
class AdConfiguration : public Asset {
public:
    struct AdFormatSupportByAdProvider {
        AdProviderType m_adProviderType = AdProviderType::Stub;
        std::vector<AdFormatType> m_adFormatTypes;

        DESCRIBE(AdFormatSupportByAdProvider, void, m_adProviderType, m_adFormatTypes)
    };

    // Returns the providers in the order of the list m_adProviderConfigurations. Providers that are missing in this
    // list come first.
    std::vector<AdProviderType> GetAdProviderTypes() const;
    bool IsAdProviderTypeSet(AdProviderType provider) const;
    bool IsOnlyStub() const { return GetAdProviderTypes() == std::vector{AdProviderType::Stub}; }

    std::vector<AdFormatType> GetAdFormatTypes() const;
    std::optional<AdProviderType> TryGetAdProviderTypeByAdFormatTypeSupported(AdFormatType format) const;
    // Logs an error if no advert formats are assigned to the provider.
    std::vector<AdFormatType> GetAdFormatTypesSupportedByAdProviderType(AdProviderType provider) const;
    bool IsAdFormatTypeSupportedByAdProviderType(AdFormatType format, AdProviderType provider) const {
        return TryGetAdProviderTypeByAdFormatTypeSupported(format) == provider;
    }

    std::span<const Ref<AdProviderConfiguration>> GetAdProviderConfigurations() const {
        return m_adProviderConfigurations;
    }
    // Returns null if the provider has no configuration. Logs this as an error, unless there are no configurations at
    // all.
    Ref<AdProviderConfiguration> GetAdProviderConfiguration(AdProviderType provider) const;
    std::vector<Ref<GameData>> GetAllGameData() const;

    bool PauseEditorOnFullscreenAd() const { return m_pauseEditorOnFullscreenAd; }

private:
    int PlaceOfConfiguration(AdProviderType provider) const; // -1 if there is none

    std::vector<AdFormatSupportByAdProvider> m_adFormatSupportByAdProvider;
    std::vector<Ref<AdProviderConfiguration>> m_adProviderConfigurations;
    bool m_pauseEditorOnFullscreenAd = false;

    DESCRIBE(AdConfiguration, Asset, m_adFormatSupportByAdProvider, m_adProviderConfigurations,
             m_pauseEditorOnFullscreenAd)
};

}
