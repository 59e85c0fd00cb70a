#include "progress/animals/AnimalFriendGizmo.h"

REGISTER_TYPE(AnimalFriendGizmo);
