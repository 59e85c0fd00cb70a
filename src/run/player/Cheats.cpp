#include "run/player/Cheats.h"

REGISTER_TYPE(Cheats);
