/*
 * Registers the store's X2 promotion effect, and holds nothing but that registration.
 */
#include "online/liveevents/effects/store/EventEffectStorePromotionX2.h"
#include "online/liveevents/EffectLoader.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectStorePromotionX2);

}
