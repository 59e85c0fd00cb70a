#pragma once
#include "common/messages/schema/StoreEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// Makes the StorePromoManager run its promotion of double rings.
class EventEffectStorePromotionX2 : public NetworkEventEffect<GameServerAPI::EventEffectStorePromotionX2> {
public:
    // Number of runs between two showings of the promotion's dialog.
    int ShowIntervalRuns() const { return EffectNetworkData().showIntervalRuns; }
};

}

using ZoltVrisk::Server::EventEffectStorePromotionX2;
