#include "devtools/displays/DebugCheckBox.h"

REGISTER_TYPE(DebugCheckBox);
