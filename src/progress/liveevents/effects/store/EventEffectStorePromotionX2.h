#pragma once
#include "common/messages/schema/StoreEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Has the StorePromoManager run its promotion of double rings.
class EventEffectStorePromotionX2 : public NetworkEventEffect<GameServerAPI::EventEffectStorePromotionX2> {
public:
    int ShowIntervalRuns() const { return EffectNetworkData().showIntervalRuns; } // between two showings of its dialog
};

}

using ZoltVrisk::Server::EventEffectStorePromotionX2;
