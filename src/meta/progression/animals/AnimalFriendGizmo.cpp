#include "meta/progression/animals/AnimalFriendGizmo.h"

REGISTER_TYPE(AnimalFriendGizmo);
