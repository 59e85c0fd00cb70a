/*
 * Registers EventEffectStoreGlobalModifier by its type, with no logic of its own.
 */
#include "online/liveevents/effects/EventEffectStoreGlobalModifier.h"
#include "online/liveevents/EffectLoader.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectStoreGlobalModifier);

}
