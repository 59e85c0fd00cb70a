/*
 * Registers the global store modifier effect, and holds nothing but that registration.
 */
#include "online/liveevents/effects/store/EventEffectStoreGlobalModifier.h"
#include "online/liveevents/EffectLoader.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectStoreGlobalModifier);

}
