#include "progress/liveevents/effects/EventEffectContentSet.h"
#include "progress/liveevents/EffectLoader.h"

REGISTER_EFFECT(EventEffectContentSet);
