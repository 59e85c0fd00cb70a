/*
 * Registers the type Ornament with the engine's type system.
 */
#include "ui/ornaments/Ornament.h"

REGISTER_TYPE(Ornament);
