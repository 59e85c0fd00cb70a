/*
 * Registers a component that holds only settings and has no behaviour of its own.
 */
#include "spare/core/scene/EditorRuntimeSelectionHelper.h"

REGISTER_TYPE(EditorRuntimeSelectionHelper);
