/*
 * Answers questions about two separate lists: one assigns formats to providers, the other holds
 * the provider configurations. A provider may be in one list and not in the other, so lookups must
 * cope with a missing partner. The first entry that lists a format owns it, and the other format
 * queries build on this rule.
 */
#include "services/adverts/configuration/AdConfiguration.h"
#include "services/adverts/providers/Utility.h"

namespace Quovell::Advertisement {

REGISTER_TYPE(AdConfiguration);

using Utility::AddOnce;

std::vector<AdProviderType> AdConfiguration::GetAdProviderTypes() const {
    std::vector<AdProviderType> providers;
    for (const auto& entry : m_adFormatSupportByAdProvider) AddOnce(providers, entry.m_adProviderType);
    // With assignments A, B, C and configurations C, A, the keys are 1, -1 and 0, which gives B,
    // C, A. The stable sort keeps unconfigured providers in the order of their assignments.
    std::ranges::stable_sort(providers, {}, [this](AdProviderType type) { return PlaceOfConfiguration(type); });
    return providers;
}

bool AdConfiguration::IsAdProviderTypeSet(AdProviderType provider) const {
    return std::ranges::count(m_adFormatSupportByAdProvider, provider, &AdFormatSupportByAdProvider::m_adProviderType);
}

std::vector<AdFormatType> AdConfiguration::GetAdFormatTypes() const {
    std::vector<AdFormatType> formats;
    for (const auto& entry : m_adFormatSupportByAdProvider)
        for (const AdFormatType format : entry.m_adFormatTypes) AddOnce(formats, format);
    return formats;
}

std::optional<AdProviderType> AdConfiguration::TryGetAdProviderTypeByAdFormatTypeSupported(AdFormatType format) const {
    for (const auto& entry : m_adFormatSupportByAdProvider)
        if (std::ranges::count(entry.m_adFormatTypes, format)) return entry.m_adProviderType;
    return {};
}

std::vector<AdFormatType> AdConfiguration::GetAdFormatTypesSupportedByAdProviderType(AdProviderType provider) const {
    if (!IsAdProviderTypeSet(provider))
        Utility::LogError(fmt::format("No ad format type set for ad provider type {}", engine::ToText(provider)));
    std::vector<AdFormatType> formats = GetAdFormatTypes();
    // If X lists banners and Y lists banners and rewarded videos, Y gets only rewarded videos,
    // because X comes first.
    std::erase_if(formats, [&](auto format) { return !IsAdFormatTypeSupportedByAdProviderType(format, provider); });
    return formats;
}

int AdConfiguration::PlaceOfConfiguration(AdProviderType provider) const {
    for (int place = 0; const Ref<AdProviderConfiguration> configuration : m_adProviderConfigurations) {
        if (configuration && configuration->GetAdProviderType() == provider) return place;
        // Null entries are counted too, so the place remains a valid index into
        // m_adProviderConfigurations.
        ++place;
    }
    return -1;
}

Ref<AdProviderConfiguration> AdConfiguration::GetAdProviderConfiguration(AdProviderType provider) const {
    if (const int place = PlaceOfConfiguration(provider); place >= 0) return m_adProviderConfigurations[place];
    if (!m_adProviderConfigurations.empty())
        Utility::LogError("No configuration exists of ad provider AdMediatorConfiguration.");
    return {};
}

std::vector<Ref<GameData>> AdConfiguration::GetAllGameData() const {
    std::vector<Ref<GameData>> all;
    for (const Ref<AdProviderConfiguration> configuration : m_adProviderConfigurations)
        if (configuration) std::ranges::copy(configuration->GetGameData(), std::back_inserter(all));
    return all;
}

}
