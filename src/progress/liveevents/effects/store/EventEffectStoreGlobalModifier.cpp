#include "progress/liveevents/effects/store/EventEffectStoreGlobalModifier.h"
#include "progress/liveevents/EffectLoader.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectStoreGlobalModifier);

}
