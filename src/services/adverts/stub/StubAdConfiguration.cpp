/*
 * Registers the stub configuration and builds one network configuration for each given network
 * type, in the given order.
 */
#include "services/adverts/stub/StubAdConfiguration.h"

namespace Quovell::Advertisement {

REGISTER_TYPE(StubAdConfiguration);

StubPlatformAdConfiguration::StubPlatformAdConfiguration(int platform, std::span<const MediatedAdNetworkType> networks)
    : m_platform(platform) {
    for (const MediatedAdNetworkType type : networks)
        m_networks.push_back(std::make_unique<StubMediatedAdNetworkConfiguration>(type));
}

}
