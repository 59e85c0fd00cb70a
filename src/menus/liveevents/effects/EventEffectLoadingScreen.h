#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Replaces the game's splash picture while the event is in one of the stages that the server lists.
class EventEffectLoadingScreen : public NetworkEventEffect<GameServerAPI::EventEffectLoadingScreen> {
public:
    bool IsActive(EventStatus status) const override;
    std::string SplashAssetBundle() const { return EffectNetworkData().assetBundle.value_or(""); }
};

}

using ZoltVrisk::Server::EventEffectLoadingScreen;
