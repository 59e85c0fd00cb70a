#pragma once
#include "common/messages/schema/StoreEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Scales what all entries of the store give and cost; the StoreModifier applies it. A multiplier that the server leaves
// out is 0.
class EventEffectStoreGlobalModifier : public NetworkEventEffect<GameServerAPI::EventEffectStoreGlobalModifier> {
public:
    float RingMultiplier() const { return EffectNetworkData().ringMultiplier; }
    float KorvexMultiplier() const { return EffectNetworkData().korvexMultiplier; }
    float GemMultiplier() const { return EffectNetworkData().gemMultiplier; }
    float PlayerCostsMultiplier() const { return EffectNetworkData().playerCostsMultiplier; }
};

}

using ZoltVrisk::Server::EventEffectStoreGlobalModifier;
