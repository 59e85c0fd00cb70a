/*
 * Registers the type; its behaviour is defined inline in the header.
 */
#include "common/ui/layout/UIDimensionsMonitor.h"

REGISTER_TYPE(UIDimensionsMonitor);
