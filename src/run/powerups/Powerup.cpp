#include "run/powerups/Powerup.h"

REGISTER_TYPE(Powerup);
