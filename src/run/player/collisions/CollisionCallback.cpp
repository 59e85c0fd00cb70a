#include "run/player/collisions/CollisionCallback.h"

REGISTER_TYPE(CollisionCallback);
