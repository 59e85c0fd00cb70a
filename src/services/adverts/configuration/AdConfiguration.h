#pragma once
#include "services/adverts/configuration/AdProviderConfiguration.h"

namespace Quovell::Advertisement {

// The asset that says which provider serves which formats, and sets each provider up. Of a format that is listed twice
// the first place counts.
class AdConfiguration : public Asset {
public:
    struct AdFormatSupportByAdProvider {
        AdProviderType m_adProviderType = AdProviderType::Stub;
        std::vector<AdFormatType> m_adFormatTypes;

        DESCRIBE(AdFormatSupportByAdProvider, void, m_adProviderType, m_adFormatTypes)
    };

    // In the order of their configurations; one that has none comes first.
    std::vector<AdProviderType> GetAdProviderTypes() const;
    bool IsAdProviderTypeSet(AdProviderType provider) const;
    bool IsOnlyStub() const { return GetAdProviderTypes() == std::vector{AdProviderType::Stub}; }

    std::vector<AdFormatType> GetAdFormatTypes() const;
    std::optional<AdProviderType> TryGetAdProviderTypeByAdFormatTypeSupported(AdFormatType format) const;
    // A provider that is not listed is logged.
    std::vector<AdFormatType> GetAdFormatTypesSupportedByAdProviderType(AdProviderType provider) const;
    bool IsAdFormatTypeSupportedByAdProviderType(AdFormatType format, AdProviderType provider) const {
        return TryGetAdProviderTypeByAdFormatTypeSupported(format) == provider;
    }

    std::span<const Ref<AdProviderConfiguration>> GetAdProviderConfigurations() const {
        return m_adProviderConfigurations;
    }
    // That there is none among others is logged.
    Ref<AdProviderConfiguration> GetAdProviderConfiguration(AdProviderType provider) const;
    std::vector<Ref<GameData>> GetAllGameData() const;

    bool PauseEditorOnFullscreenAd() const { return m_pauseEditorOnFullscreenAd; }

private:
    int PlaceOfConfiguration(AdProviderType provider) const; // -1 without one

    std::vector<AdFormatSupportByAdProvider> m_adFormatSupportByAdProvider;
    std::vector<Ref<AdProviderConfiguration>> m_adProviderConfigurations;
    bool m_pauseEditorOnFullscreenAd = false;

    DESCRIBE(AdConfiguration, Asset, m_adFormatSupportByAdProvider, m_adProviderConfigurations,
             m_pauseEditorOnFullscreenAd)
};

}
