/*
 * Registers MiscGenerator, whose class body adds no behaviour to HazardGenerator.
 */
#include "run/track/objects/MiscGenerator.h"

REGISTER_TYPE(MiscGenerator);
