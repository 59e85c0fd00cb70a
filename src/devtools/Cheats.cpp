#include "devtools/Cheats.h"

REGISTER_TYPE(Cheats);
