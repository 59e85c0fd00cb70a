/*
 * Registers the type MiscGenerator with the engine's type system.
 */
#include "track/objects/MiscGenerator.h"

REGISTER_TYPE(MiscGenerator);
