#include "progress/liveevents/effects/store/EventEffectStorePromotionX2.h"
#include "progress/liveevents/EffectLoader.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectStorePromotionX2);

}
