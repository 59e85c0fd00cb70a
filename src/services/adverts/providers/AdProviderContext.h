#pragma once
#include "services/adverts/configuration/GameDataProvider.h"

namespace Quovell::Advertisement {

class AdCallback;
class AdConfiguration;
class AdProviderConfiguration;
class AdSettings;
class PlatformAdProviderConfiguration;

// What every provider is made with. All of it outlives the provider.
struct AdProviderContext {
    AdSettings& settings;
    const AdConfiguration& configuration;
    AdProviderType type;
    int platform;
    AdCallback& callback;
    const GameDataProvider& gameData;
};

// The same with the provider's own configurations, as it hands them on to its formats and networks.
struct AdProviderSetup : AdProviderContext {
    Ref<AdProviderConfiguration> providerConfiguration;
    const PlatformAdProviderConfiguration* platformConfiguration = nullptr;
};

}
