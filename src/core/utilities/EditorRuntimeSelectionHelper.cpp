#include "core/utilities/EditorRuntimeSelectionHelper.h"

REGISTER_TYPE(EditorRuntimeSelectionHelper);
