/*
 * Registers the content set effect, and holds nothing but that registration.
 */
#include "online/liveevents/effects/run/EventEffectContentSet.h"
#include "online/liveevents/EffectLoader.h"

REGISTER_EFFECT(EventEffectContentSet);
