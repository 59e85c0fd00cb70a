#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Replaces the enemies, bosses and sounds of runs during an event.
class EventEffectContentSet : public NetworkEventEffect<GameServerAPI::EventEffectContentSet> {
public:
    const std::string& ContentSetID() const { return *EffectNetworkData().contentSetID; }
    // True if this event replaces enemies that some missions need. The player then gets other missions.
    bool IsTakeoverContentSet() const { return EffectNetworkData().isTakeoverContentSet; }
};

}

using ZoltVrisk::Server::EventEffectContentSet;
