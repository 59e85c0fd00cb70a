#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Gives runs other enemies, bosses and sounds.
class EventEffectContentSet : public NetworkEventEffect<GameServerAPI::EventEffectContentSet> {
public:
    const std::string& ContentSetID() const { return *EffectNetworkData().contentSetID; }
    // Missions that cannot be done in it are replaced.
    bool IsTakeoverContentSet() const { return EffectNetworkData().isTakeoverContentSet; }
};

}

using ZoltVrisk::Server::EventEffectContentSet;
