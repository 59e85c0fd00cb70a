/*
 * Selects the settings that fit the running platform and, for mediators, a certain network. Both
 * searches go through a list and take the first match, so a duplicate further back has no effect.
 * The returned pointers are not owned by the caller and must not outlive the configuration they
 * came from.
 */
#include "services/adverts/configuration/AdProviderConfiguration.h"
#include "services/adverts/providers/Utility.h"

namespace Quovell::Advertisement {

REGISTER_TYPE(AdProviderConfiguration);
REGISTER_TYPE(AdMediatorConfiguration);

std::string PlatformAdProviderConfiguration::LogPrefix() const {
    return fmt::format("[{}] [{}]", ToText(GetAdProviderType()), Utility::PlatformName(PlatformType()));
}

std::string MediatedAdNetworkConfiguration::LogPrefix() const {
    return fmt::format("[{}] [{}]", ToText(AdMediatorType()), int(m_mediatedAdNetworkType));
}

// Stays silent on failure, so that DoesMediatedAdNetworkConfigurationExist() can test for a
// network without logging an error. Entries must not be null, as they are used unchecked.
const MediatedAdNetworkConfiguration* PlatformAdMediatorConfiguration::Find(MediatedAdNetworkType type) const {
    for (const auto& network : MediatedAdNetworkConfigurations())
        if (network->GetMediatedAdNetworkType() == type) return network.get();
    return nullptr;
}

const MediatedAdNetworkConfiguration*
PlatformAdMediatorConfiguration::GetMediatedAdNetworkConfiguration(MediatedAdNetworkType type) const {
    const MediatedAdNetworkConfiguration* network = Find(type);
    if (!network)
        Utility::LogError(LogPrefix(),
                          fmt::format("No mediated ad network configuration of class type "
                                      "MediatedAdNetworkConfiguration set for mediated ad network type {}.",
                                      int(type)));
    return network;
}

const PlatformAdProviderConfiguration* AdProviderConfiguration::GetPlatformAdProviderConfiguration(int platform) const {
    // The list is a temporary vector, but it holds only pointers, so the returned object must
    // belong to the configuration and not to this list.
    for (const PlatformAdProviderConfiguration* configuration : PlatformAdProviderConfigurations())
        if (configuration->PlatformType() == platform) return configuration;
    Utility::LogError(LogPrefix(), fmt::format("There's no platform ad provider configuration of class type "
                                               "PlatformAdMediatorConfiguration set for runtime platform {}.",
                                               Utility::PlatformName(platform)));
    return nullptr;
}

std::string AdProviderConfiguration::LogPrefix() const { return Utility::LogPrefix(GetAdProviderType()); }

}
