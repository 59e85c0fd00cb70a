#include "devtools/page/PTDebugTouchRender.h"

REGISTER_TYPE(PTDebugTouchRender);
