/*
 * Registers the base class that the endless motions share.
 */
#include "common/ui/ornaments/Ornament.h"

REGISTER_TYPE(Ornament);
