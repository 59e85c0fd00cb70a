/*
 * Registers ActivationEvents with the engine; its behaviour is defined inside the class.
 */
#include "spare/common/ui/utilities/ActivationEvents.h"

REGISTER_TYPE(ActivationEvents);
