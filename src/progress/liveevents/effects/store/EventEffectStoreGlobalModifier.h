#pragma once
#include "common/messages/schema/StoreEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Multiplies the rewards and prices of all store entries. Applied by the StoreModifier. The server must send all four
// multipliers, because a missing one counts as 0.
class EventEffectStoreGlobalModifier : public NetworkEventEffect<GameServerAPI::EventEffectStoreGlobalModifier> {
public:
    float RingMultiplier() const { return EffectNetworkData().ringMultiplier; }
    float KorvexMultiplier() const { return EffectNetworkData().korvexMultiplier; }
    float GemMultiplier() const { return EffectNetworkData().gemMultiplier; }
    float PlayerCostsMultiplier() const { return EffectNetworkData().playerCostsMultiplier; }
};

}

using ZoltVrisk::Server::EventEffectStoreGlobalModifier;
