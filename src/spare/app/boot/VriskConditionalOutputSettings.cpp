/*
 * Registers the log settings type, whose behaviour is defined inline in its header.
 */
#include "spare/app/boot/VriskConditionalOutputSettings.h"

REGISTER_TYPE(VriskConditionalOutputSettings);
