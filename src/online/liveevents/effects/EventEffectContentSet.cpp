/*
 * Registers EventEffectContentSet by its type, with no logic of its own.
 */
#include "online/liveevents/effects/EventEffectContentSet.h"
#include "online/liveevents/EffectLoader.h"

REGISTER_EFFECT(EventEffectContentSet);
