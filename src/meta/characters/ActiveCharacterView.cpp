#include "meta/characters/ActiveCharacterView.h"

REGISTER_TYPE(ActiveCharacterView);
