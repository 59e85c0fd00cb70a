#include "devtools/log/LogConsoleController.h"

REGISTER_TYPE(LogConsoleController);
