#include "player/collisions/CollisionCallback.h"

REGISTER_TYPE(CollisionCallback);
