/*
 * Registers the type ActivationEvents and defines nothing else.
 */
#include "common/ui/utilities/ActivationEvents.h"

REGISTER_TYPE(ActivationEvents);
