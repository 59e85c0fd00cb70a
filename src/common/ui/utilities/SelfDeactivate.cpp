/*
 * Registers the type SelfDeactivate and defines nothing else.
 */
#include "common/ui/utilities/SelfDeactivate.h"

REGISTER_TYPE(SelfDeactivate);
