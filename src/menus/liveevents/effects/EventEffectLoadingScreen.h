#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Gives the game another splash picture, in the stages of its event that the server lists.
class EventEffectLoadingScreen : public NetworkEventEffect<GameServerAPI::EventEffectLoadingScreen> {
public:
    bool IsActive(EventStatus status) const override;
    std::string SplashAssetBundle() const { return EffectNetworkData().assetBundle.value_or(""); }
};

}

using ZoltVrisk::Server::EventEffectLoadingScreen;
