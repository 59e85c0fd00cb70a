/*
 * Registers the component; UpdateAbsoluteSize must be called again after a parent's scale changes.
 */
#include "spare/common/ui/layout/KeepAbsoluteScale.h"

REGISTER_TYPE(KeepAbsoluteScale);
