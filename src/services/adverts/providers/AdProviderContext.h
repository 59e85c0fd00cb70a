#pragma once
#include "services/adverts/configuration/GameDataProvider.h"

namespace Quovell::Advertisement {

class AdCallback;
class AdConfiguration;
class AdProviderConfiguration;
class AdSettings;
class PlatformAdProviderConfiguration;

// Constructor arguments of every advert provider. All referenced objects outlive the provider.
struct AdProviderContext {
    AdSettings& settings;
    const AdConfiguration& configuration;
    AdProviderType type;
    int platform;
    AdCallback& callback;
    const GameDataProvider& gameData;
};

// An AdProviderContext with the configurations of one provider. The provider passes its AdProviderSetup to its formats
// and networks.
struct AdProviderSetup : AdProviderContext {
    Ref<AdProviderConfiguration> providerConfiguration;
    const PlatformAdProviderConfiguration* platformConfiguration = nullptr;
};

}
